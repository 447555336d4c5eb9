// Lets red, green or blue sprites climb through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct ClimbingColumn : SpriteEffect {
    Vec4 colour;  // red, green, blue, alpha
};
static_assert(sizeof(ClimbingColumn) == 416);

void climbing_column_draw(Ptr<ClimbingColumn> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> climbing_column_node_type{0x35375C};

inline constexpr Text column_texture_name{0x20C2C8, "column.tga"};  // also of the grey shower

}  // namespace title
