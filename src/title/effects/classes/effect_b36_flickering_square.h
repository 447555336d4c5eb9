// Lets an upright flickering square grow and shrink away, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B36. Lets an upright flickering square grow and shrink away, once for each start.
struct EffectB36 : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(EffectB36) == 384);

inline constexpr Ptr<u32> effect_b36_node_type{0x353958};
inline constexpr Ptr<u32> effect_b36_users{0x35395C};

/// 4 entries; texture coordinates: lower left, lower right, upper left, upper right.
inline constexpr Ptr<const Vec2> flickering_square_corners{0x21AFC4};

inline constexpr Ptr<char> flickering_square_texture_name{0x20C538};

/// Command 1 starts one run of growing and shrinking at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB36> effect, EffectCommand command, f32 value)> effect_b36_command{0x00116EE0};

/// Builds an idle B36 effect with its material and returns it.
inline constexpr Original<Ptr<EffectB36>(Ptr<char> name, u32 node_type, u32 size)> effect_b36_construct{0x00116FC0};

/// Creates a B36 effect, an upright flickering square that grows and shrinks away once.
inline constexpr Original<Ptr<EffectB36>(Ptr<char> name)> effect_b36_create{0x00117020};

/// Draw callback: queues the effect, or when called back draws the square, turned to the camera about its upright axis.
inline constexpr Original<void(Ptr<EffectB36> effect, const Mat4& matrix, bool draw_now)> effect_b36_draw{0x00117040};

}  // namespace title
