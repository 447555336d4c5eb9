// Lets red, green or blue sprites climb through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB18 : SpriteEffect {
    Vec4 colour;  // red, green, blue, alpha
};
static_assert(sizeof(EffectB18) == 416);

inline constexpr Ptr<u32> effect_b18_node_type{0x35375C};
inline constexpr Ptr<u32> effect_b18_users{0x353760};

inline constexpr Ptr<char> column_texture_name{0x20C2C8};  // also of class B54

void effect_b18_draw(Ptr<EffectB18> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
