// Lets red, green or blue sprites climb through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B18. Lets red, green or blue sprites climb through a standing column.
struct EffectB18 : SpriteEffect {
    Vec4 colour;  // blue, green, red, alpha in this order, 0 to 255
};
static_assert(sizeof(EffectB18) == 416);

inline constexpr Ptr<u32> effect_b18_node_type{0x35375C};
inline constexpr Ptr<u32> effect_b18_users{0x353760};

inline constexpr Ptr<const f32> column_dim_colour{0x204614};  // of the two weak colours, 0 to 255

inline constexpr Ptr<char> column_texture_name{0x20C2C8};  // also of class B54

/// Builds an idle B18 effect with its 75 sprites in one of three colours and returns it.
inline constexpr Original<Ptr<EffectB18>(Ptr<char> name, u32 node_type, u32 size, s32 variant)> effect_b18_construct{
    0x00108E60};

/// Creates a B18 effect, a column of rising sprites, in red.
inline constexpr Original<Ptr<EffectB18>(Ptr<char> name)> effect_b18_create_red{0x00109030};

/// Creates a B18 effect, a column of rising sprites, in green.
inline constexpr Original<Ptr<EffectB18>(Ptr<char> name)> effect_b18_create_green{0x00109050};

/// Creates a B18 effect, a column of rising sprites, in blue.
inline constexpr Original<Ptr<EffectB18>(Ptr<char> name)> effect_b18_create_blue{0x00109070};

/// Draw callback: queues the effect, or when called back lets the sprites climb and draws them.
inline constexpr Original<void(Ptr<EffectB18> effect, const Mat4& matrix, bool draw_now)> effect_b18_draw{0x00109090};

}  // namespace title
