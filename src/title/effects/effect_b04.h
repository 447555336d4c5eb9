// Shows a glow with drifting sparks and a light, from which the unlock spell flies off.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Commands 1 to 4 let the glow rise, hold, end with its light cut, or end with its light fading; each also switches
/// the light by the object's visibility.
inline constexpr Original<void(Ptr<EffectB04> effect, u32 command, f32 value)> effect_b04_command{0x000FF560};

/// Launch handler: lets the unlock spell's bolt fly from this effect; the strength is its progress.
inline constexpr Original<void(Ptr<EffectB04> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b04_launch{0x000FF640};

/// Runs the phase and, after an ending phase, waits for the last sprite before it detaches the light and goes idle.
inline constexpr Original<void(Ptr<EffectB04> effect)> effect_b04_update{0x000FF6A0};

/// Builds a B04 effect with two sprite sets and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB04>(Ptr<char> name, u32 node_type, u32 size)> effect_b04_construct{0x000FF7D0};

/// Creates a B04 effect, a glow with drifting sparks and a light.
inline constexpr Original<Ptr<EffectB04>(Ptr<char> name)> effect_b04_create{0x000FF980};

/// Destroy callback: destroys the light and frees materials, sprites and their motion records.
inline constexpr Original<void(Ptr<EffectB04> effect)> effect_b04_destroy{0x000FF9A0};

/// Draw callback: queues the effect, or when called back makes, moves and draws the sprites and refreshes light and
/// glow.
inline constexpr Original<void(Ptr<EffectB04> effect, const Mat4& matrix, bool draw_now)> effect_b04_draw{0x000FFA20};

/// Registers effect class B04 on first use and counts the use.
inline constexpr Original<void()> effect_b04_register{0x00100040};

/// Drops a use of effect class B04 and frees its node type with the last one.
inline constexpr Original<void()> effect_b04_unregister{0x00100090};

}  // namespace title
