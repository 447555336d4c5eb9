// Draws the pictures of menus and of the displays in play.
#include "title/drawing/screen_box.h"

#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"

namespace title {

// Pictures and plain coloured areas are drawn in two steps: a material is applied that blends by
// alpha, ignores depth and culls nothing, and then a box is drawn with one colour for all corners.
// The material has to come first, as the box code sets none itself. The box becomes six vertices
// in one run of screen triangles.
MaterialBlock screen_picture_material(Ptr<TextureRecord> picture) {
    return {
        .colours = MaterialBlock::texture_by_colour,
        .alphas = MaterialBlock::texture_by_colour,
        .textures = {picture},
        .clamping = {MaterialBlock::clamped},
        .source_blend = MaterialBlock::by_alpha,
        .destination_blend = MaterialBlock::by_rest_of_alpha,
        .depth_comparison = MaterialBlock::always_visible,
        .culling = MaterialBlock::cull_nothing,
    };
}

void screen_picture_draw(Ptr<TextureRecord> picture, f32 left, f32 top, f32 right, f32 bottom, const Vec4& colour) {
    material_block_apply(screen_picture_material(picture));
    // The box shows the whole picture exactly once.
    constexpr Vec2 first{0, 0}, last{1, 1};
    screen_box_draw(left, top, right, bottom, &first, &last, &colour, 1);
}

void screen_colour_draw(f32 left, f32 top, f32 right, f32 bottom, const Vec4& colour) {
    material_block_apply({.source_blend = MaterialBlock::by_alpha,
                          .destination_blend = MaterialBlock::by_rest_of_alpha,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    screen_box_draw(left, top, right, bottom, nullptr, nullptr, &colour, 1);
}

void screen_box_draw_unhooked(f32 x1, f32 y1, f32 x2, f32 y2, const Vec2* uv_first, const Vec2* uv_second,
                              const Vec4* colour, f32 z) {
    // Without a colour all bits are set, which is opaque white.
    const u32 packed = colour ? primitive_batch_pack_colour(colour->x, colour->y, colour->z, colour->w) : 0xFFFFFFFF;
    // When uv_first is given, uv_second must be too; without uv_first it is not read and all
    // corners take coordinate 0, 0.
    const Vec2 uv1 = uv_first ? *uv_first : Vec2{}, uv2 = uv_first ? *uv_second : Vec2{};
    const BatchVertex top_left{{x1, y1, z}, packed, uv1}, top_right{{x2, y1, z}, packed, {uv2.x, uv1.y}};
    const BatchVertex bottom_left{{x1, y2, z}, packed, {uv1.x, uv2.y}}, bottom_right{{x2, y2, z}, packed, uv2};
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    // Two triangles share the diagonal from top left to bottom right and turn the same way.
    // Swapping x1 and x2 alone reverses that turn, which matters only under a material that culls.
    for (const BatchVertex* corner : {&top_left, &top_right, &bottom_right, &bottom_right, &bottom_left, &top_left}) {
        run.add(*corner);
    }
}

}  // namespace title
