// The settings every text is drawn with.
#include "title/text/text_state.h"

#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/text/text_font.h"

namespace title {

// Keeps the settings for text in fixed places of the title's memory, where they hold until the
// next call changes them. Most setters just store their values. Font and material are tied
// together: the font's texture also stands in the first texture place of the material block, and
// both text_set_font and text_reset_material fill it through this helper. They may therefore be
// called in either order.
static Ptr<TextureRecord> texture_of(Ptr<FontRecord> font) {
    return font ? font->texture : nullptr;
}

// Changing the font also changes the material, so text_reset_material need not follow. With no
// font the first texture place becomes null as well.
GUEST_FUNCTION(sub_00168D00, text_set_font);
Ptr<TextureRecord> text_set_font(Ptr<FontRecord> font) {
    *text_font = font;
    return text_material->textures[0] = texture_of(font);
}

GUEST_FUNCTION(sub_00168D20, text_get_font);
Ptr<FontRecord> text_get_font() {
    return *text_font;
}

GUEST_FUNCTION(sub_00168D30, text_set_window);
void text_set_window(f32 x, f32 y, f32 width, f32 height) {
    *text_window_x = x;
    *text_window_y = y;
    *text_window_width = width;
    *text_window_height = height;
}

void text_set_pen_unhooked(f32 x, f32 y) {
    *text_pen_x = x;
    *text_pen_y = y;
}

GUEST_FUNCTION(sub_00168D90, text_set_colour);
u32 text_set_colour(f32 red, f32 green, f32 blue, f32 alpha) {
    return *text_colour = primitive_batch_pack_colour(red, green, blue, alpha);
}

GUEST_FUNCTION(sub_00168DC0, text_set_layout);
void text_set_layout(u32 horizontal, u32 vertical, bool wrap, bool upper_case) {
    *text_alignment = horizontal;
    *text_vertical_alignment = vertical;
    *text_wraps = wrap;
    *text_is_upper_case = upper_case;
}

// Replaces the whole block, not just the blending: fields that are not named here go back to their
// defaults, and the texture places after the first become null.
GUEST_FUNCTION(sub_00168DF0, text_reset_material);
void text_reset_material(u32 source_blend, u32 destination_blend) {
    *text_material = {
        .colours = MaterialBlock::texture_by_colour,
        .alphas = MaterialBlock::texture_by_colour,
        .textures = {texture_of(*text_font)},
        .clamping = {MaterialBlock::clamped},
        .source_blend = source_blend,
        .destination_blend = destination_blend,
        .depth_comparison = MaterialBlock::always_visible,
        .culling = MaterialBlock::cull_nothing,
    };
}

GUEST_FUNCTION(sub_00168E60, text_set_scale);
void text_set_scale(f32 scale) {
    *text_scale_x = *text_scale_y = scale;
}

GUEST_FUNCTION(sub_00168E80, text_set_scale_x);
void text_set_scale_x(f32 scale) {
    *text_scale_x = scale;
}

GUEST_FUNCTION(sub_00168E90, text_set_scale_y);
void text_set_scale_y(f32 scale) {
    *text_scale_y = scale;
}

// Each place is tested by itself, so a caller can ask for one scale alone.
GUEST_FUNCTION(sub_00168EA0, text_get_scale);
void text_get_scale(f32* x, f32* y) {
    if (x) {
        *x = *text_scale_x;
    }
    if (y) {
        *y = *text_scale_y;
    }
}

GUEST_FUNCTION(sub_00168ED0, text_set_line_spacing);
void text_set_line_spacing(f32 factor) {
    *text_line_spacing = factor;
}

GUEST_FUNCTION(sub_00168EE0, text_set_shadow);
void text_set_shadow(f32 x, f32 y) {
    *text_shadow_x = x;
    *text_shadow_y = y;
}

}  // namespace title
