// Shows the ball of shrinking sparkles that flies with several spells.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 clears all sparkles and starts making new ones, command 4 stops that; both at the given rate.
inline constexpr Original<void(Ptr<EffectB63> effect, u32 command, f32 value)> effect_b63_command{0x00125B20};

/// Flag query: returns the word +284 (the colour variant) for selector 0, else 0; B74 and B85 use it too.
inline constexpr Original<u32(Ptr<EffectObject> effect, u32 selector)> effect_b63_get_flag{0x00125BB0};

/// Lets the progress rise to 1.0 and makes a stopped effect idle once no sparkle is left.
inline constexpr Original<void(Ptr<EffectB63> effect)> effect_b63_update{0x00125BD0};

/// Draw callback: queues the effect, or when called back makes, ages and draws the sparkles.
inline constexpr Original<void(Ptr<EffectB63> effect, const Mat4& matrix, bool draw_now)> effect_b63_draw{0x00125C80};

/// Sets radius and sparkle size of the ball to the scaled value, at most 1.0; the spell launchers call it.
inline constexpr Original<void(Ptr<EffectB63> effect, f32 intensity)> effect_b63_set_intensity{0x00126100};

/// Registers effect class B63 on first use and counts the use.
inline constexpr Original<void()> effect_b63_register{0x00126130};

/// Drops a use of effect class B63 and frees its node type with the last one.
inline constexpr Original<void()> effect_b63_unregister{0x00126180};

/// Builds an idle B63 effect of full intensity with 75 free sparkles and returns it.
inline constexpr Original<Ptr<EffectB63>(Ptr<char> name, u32 node_type, u32 size)> effect_b63_construct{0x001261A0};

/// Creates a B63 effect, a ball of shrinking sparkles that flies with several spells.
inline constexpr Original<Ptr<EffectB63>(Ptr<char> name)> effect_b63_create{0x00126290};

}  // namespace title
