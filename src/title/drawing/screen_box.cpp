// Draws the pictures of menus and of the displays in play.
#include "title/drawing/screen_box.h"

#include "title/drawing/material_block.h"

namespace title {

void screen_picture_draw(Ptr<TextureRecord> picture, f32 left, f32 top, f32 right, f32 bottom, const Vec4& colour) {
    constexpr u32 texture_by_colour = 2, clamped = 3, by_alpha = 4, by_inverse_alpha = 5, always = 6;
    material_block_apply({
        .colours = texture_by_colour,
        .alphas = texture_by_colour,
        .textures = {picture},
        .clamping = {clamped},
        .source_blend = by_alpha,
        .destination_blend = by_inverse_alpha,
        .depth_comparison = always,
        .culling = MaterialBlock::cull_nothing,
    });
    constexpr Vec2 first{0, 0}, last{1, 1};
    screen_box_draw(left, top, right, bottom, &first, &last, &colour, 1);
}

}  // namespace title
