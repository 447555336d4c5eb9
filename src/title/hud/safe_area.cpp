// Four bands around the part of the screen that every television shows.
#include "title/hud/safe_area.h"

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

// Tints the margins of a 640 by 480 screen red and writes a green label inside them, but only
// while the flag is set. Draw state, world transform and blending are set before the bands, and
// window, colour, layout, scale, shadow and pen before the text, because the drawing calls take
// these from shared state.
constexpr Number panel_left{0x1FB5C4, 20}, panel_top{0x209B40, 30};

static void draw_band(f64 left, f64 top, f64 right, f64 bottom) {
    constexpr Vec4 colour{1, 0, 0, 0.3f};
    screen_box_fill(static_cast<f32>(left), static_cast<f32>(top), static_cast<f32>(right), static_cast<f32>(bottom),
                    colour, 0.5f);
}

constexpr Ptr<u32> safe_area_is_on{0x34FA38};  // nothing in the title sets it

/// Where the shown part of the screen ends
constexpr Number safe_area_right{0x20B014, 620};
constexpr Number safe_area_bottom{0x20B018, 450};

GUEST_FUNCTION(sub_000F1870, safe_area_draw);
void safe_area_draw() {
    if (!*safe_area_is_on) {
        return;
    }
    constexpr f64 width = 640, height = 480;
    render_reset_draw_state();
    render_set_world(identity);
    // The bands have an opacity of 0.3, so alpha blending lets the picture beneath show through,
    // and the depth setting keeps the scene from hiding them.
    material_block_apply({.source_blend = MaterialBlock::by_alpha,
                          .destination_blend = MaterialBlock::by_rest_of_alpha,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    draw_band(0, 0, width, panel_top);
    draw_band(0, safe_area_bottom, width, height);
    // The side bands run only from 30 to 450, between the full-width ones. If they overlapped, the
    // corners would be blended twice and reach 0.51 red instead of 0.3.
    draw_band(0, panel_top, panel_left, safe_area_bottom);
    draw_band(safe_area_right, panel_top, width, safe_area_bottom);

    text_set_window(0, 0, width, height);
    text_set_colour(0, 1, 0, 1);
    text_reset_material();
    text_set_layout(TextAlignment::left, TextAlignment::centred);
    text_set_scale(0.8f);
    text_set_shadow(2, 2);
    text_set_pen(40, 60);
    text_layout_draw_formatted(Text{0x20B000, "panel"});
}

}  // namespace title
