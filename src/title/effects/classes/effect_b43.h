// Runs the ball of sprites with its rays, burst and light from which the fire spell is cast.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Commands 1 to 4 start the effect and its light, hold it, end it with a burst, or let it fade out, at the given rate
/// (the burst at a scaled one).
inline constexpr Original<void(Ptr<EffectB43> effect, u32 command, f32 value)> effect_b43_command{0x00119550};

/// Launch handler: fires the fire spell from a running effect; the strength is its progress, or 1.0 while it holds.
inline constexpr Original<void(Ptr<EffectB43> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b43_launch{0x00119660};

/// Runs the phase, turns the rays, and makes an ending effect idle and detaches its light once its sprites are gone.
inline constexpr Original<void(Ptr<EffectB43> effect)> effect_b43_update{0x001196D0};

/// Builds an idle B43 effect with its three sprite sets, ten rays and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB43>(Ptr<char> name, u32 node_type, u32 size)> effect_b43_construct{0x00119920};

/// Creates a B43 effect, a ball of rising sprites with a fan of rays, a burst and a light, from which the fire spell
/// flies.
inline constexpr Original<Ptr<EffectB43>(Ptr<char> name)> effect_b43_create{0x00119C50};

/// Destroy callback: destroys the light and frees the sprites, the rays and all materials.
inline constexpr Original<void(Ptr<EffectB43> effect)> effect_b43_destroy{0x00119C70};

/// Sets the word +272 and returns it: the fan of rays of a B43 effect shows while it is 1; for a B28 effect it is the
/// owner.
inline constexpr Original<u32(Ptr<EffectObject> effect, u32 value)> effect_b43_set_rays{0x0011AD40};

/// Registers effect class B43 on first use and counts the use.
inline constexpr Original<void()> effect_b43_register{0x0011AD50};

/// Drops a use of effect class B43 and frees its node type with the last one.
inline constexpr Original<void()> effect_b43_unregister{0x0011ADA0};

}  // namespace title
