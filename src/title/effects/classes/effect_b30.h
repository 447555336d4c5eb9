// Runs a burst of light that lights the rooms and can send off the knock-back spell.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Commands 1 to 4 fade the light in, hold it, fade it out with a flash, or fade it out; command 1 also attaches the
/// light and renews the rays.
inline constexpr Original<void(Ptr<EffectB30> effect, u32 command, f32 value)> effect_b30_command{0x001109C0};

/// Launch handler: sends a knock-back bolt off from the effect; its strength is the fade level while fading in,
/// else 1.0.
inline constexpr Original<void(Ptr<EffectB30> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b30_launch{0x00110AB0};

/// Reset handler, run right after creation: gives the rays random angles, sets the flash and spark colours and makes
/// the effect idle.
inline constexpr Original<void(Ptr<EffectB30> effect)> effect_b30_reset{0x00110B10};

/// Runs the fade and the rays, switches the light by the visibility of the object, and ends a fade-out after the last
/// particle is gone.
inline constexpr Original<void(Ptr<EffectB30> effect)> effect_b30_update{0x00110C30};

/// Builds a B30 effect with its rays, three particle sets and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB30>(Ptr<char> name, u32 node_type, u32 size)> effect_b30_construct{0x00110EC0};

/// Creates a B30 effect, a burst of light with a glow, rays, sparkles and a flash.
inline constexpr Original<Ptr<EffectB30>(Ptr<char> name)> effect_b30_create{0x001110F0};

/// Destroy callback: destroys the light and frees rays, particles and materials.
inline constexpr Original<void(Ptr<EffectB30> effect)> effect_b30_destroy{0x00111110};

/// Registers effect class B30 on first use and counts the use.
inline constexpr Original<void()> effect_b30_register{0x001124D0};

/// Drops a use of effect class B30 and frees its node type with the last one.
inline constexpr Original<void()> effect_b30_unregister{0x00112520};

}  // namespace title
