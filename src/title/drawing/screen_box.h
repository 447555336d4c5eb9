// Draws the coloured or textured rectangles of menus, panels and fades.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a coloured or textured rectangle on the screen; null coordinates or colour leave that part out.
inline constexpr Original<void(f32 x1, f32 y1, f32 x2, f32 y2, const Vec2* uv_first, const Vec2* uv_second,
                               const Vec4* colour, f32 z)>
    screen_box_draw{0x00169F70};

}  // namespace title
