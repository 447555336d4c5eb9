// Runs a glow with sparks and a light from which a spell can be fired.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 fades the effect in with its light; 3, only after 1, and 4 fade it out.
inline constexpr Original<void(Ptr<EffectB69> effect, u32 command, f32 value)> effect_b69_command{0x0012AC30};

/// Launch handler: fires a prepared spell effect from this one, with its present strength while it fades in and at full
/// strength after command 3.
inline constexpr Original<void(Ptr<EffectB69> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b69_launch{0x0012AD30};

/// Shared reset handler: makes a newly created effect idle; B04 uses it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b69_reset{0x0012ADA0};

/// Runs fade and phases, switches the light by visibility and ends a stopped effect once its last sprite is gone.
inline constexpr Original<void(Ptr<EffectB69> effect)> effect_b69_update{0x0012ADB0};

/// Builds a B69 effect with its sprites and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB69>(Ptr<char> name, u32 node_type, u32 size)> effect_b69_construct{0x0012B010};

/// Creates a B69 effect, a glow with a wavering star, falling sparks and a light.
inline constexpr Original<Ptr<EffectB69>(Ptr<char> name)> effect_b69_create{0x0012B1C0};

/// Destroy callback: destroys the light and frees sprites, motion records and materials.
inline constexpr Original<void(Ptr<EffectB69> effect)> effect_b69_destroy{0x0012B1E0};

/// Registers effect class B69 on first use and counts the use.
inline constexpr Original<void()> effect_b69_register{0x0012BB30};

/// Drops a use of effect class B69 and frees its node type with the last one.
inline constexpr Original<void()> effect_b69_unregister{0x0012BB80};

}  // namespace title
