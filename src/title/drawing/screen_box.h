// Draws the coloured or textured rectangles of menus, panels and fades.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

constexpr Vec4 white{1, 1, 1, 1};

/// How a picture lies on the screen: before all else, and seen through as far as its alpha says.
MaterialBlock screen_picture_material(Ptr<TextureRecord> picture);

/// Draws a picture over the whole of a rectangle, blended by its alpha. The screen measures 640 x 480.
void screen_picture_draw(Ptr<TextureRecord> picture, f32 left, f32 top, f32 right, f32 bottom,
                         const Vec4& colour = white);

/// Draws a rectangle of one colour, blended by its alpha.
void screen_colour_draw(f32 left, f32 top, f32 right, f32 bottom, const Vec4& colour);

/// Draws a rectangle with the current material. It may have a colour, and texture coordinates at two of its corners.
void screen_box_draw(f32 x1, f32 y1, f32 x2, f32 y2, const Vec2* uv_first, const Vec2* uv_second, const Vec4* colour,
                     f32 z);
void screen_box_draw_unhooked(f32 x1, f32 y1, f32 x2, f32 y2, const Vec2* uv_first, const Vec2* uv_second,
                              const Vec4* colour, f32 z);

/// Draws a rectangle of one colour with the current material.
inline void screen_box_fill(f32 x1, f32 y1, f32 x2, f32 y2, const Vec4& colour, f32 z = 1) {
    screen_box_draw(x1, y1, x2, y2, nullptr, nullptr, &colour, z);
}

}  // namespace title
