// Shows one white textured square that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct WhiteSquare : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(WhiteSquare) == 384);

void white_square_draw(Ptr<WhiteSquare> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> white_square_node_type{0x353988};

}  // namespace title
