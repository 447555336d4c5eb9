// Lets an upright flickering square grow and shrink away, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 starts one run of growing and shrinking at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB36> effect, u32 command, f32 value)> effect_b36_command{0x00116EE0};

/// Runs the first phase and then the second, and makes the effect idle after both; B34 and B37 use it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b36_update{0x00116F20};

/// Builds an idle B36 effect with its material and returns it.
inline constexpr Original<Ptr<EffectB36>(Ptr<char> name, u32 node_type, u32 size)> effect_b36_construct{0x00116FC0};

/// Creates a B36 effect, an upright flickering square that grows and shrinks away once.
inline constexpr Original<Ptr<EffectB36>(Ptr<char> name)> effect_b36_create{0x00117020};

/// Draw callback: queues the effect, or when called back draws the square, turned to the camera about its upright axis.
inline constexpr Original<void(Ptr<EffectB36> effect, const Mat4& matrix, bool draw_now)> effect_b36_draw{0x00117040};

/// Registers effect class B36 on first use and counts the use.
inline constexpr Original<void()> effect_b36_register{0x001173E0};

/// Drops a use of effect class B36 and frees its node type with the last one.
inline constexpr Original<void()> effect_b36_unregister{0x00117430};

}  // namespace title
