// Darkens what lies behind an open menu.
#include "title/menus/menu_panel.h"

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Draws a black rectangle whose size and opacity follow the game state, and keeps a flag for
// whether a menu is open. menu_panel_draw sets the flag before it draws, while
// menu_panel_draw_rectangle called alone leaves the flag as it was. Reset and clear switch it off
// through the same setter.
MaterialBlock panel_material(bool is_blended) {
    MaterialBlock block{};
    block.source_blend = is_blended ? MaterialBlock::by_alpha : MaterialBlock::in_full;
    block.destination_blend = is_blended ? MaterialBlock::by_rest_of_alpha : MaterialBlock::not_at_all;
    block.writes_depth = 1;
    block.depth_comparison = MaterialBlock::always_visible;
    block.culling = MaterialBlock::cull_nothing;
    return block;
}

void draw_panel(f32 left, f32 top, f32 right, f32 bottom, f64 alpha) {
    // An alpha of 1, as for collectibles, replaces what lies behind; 0.5 leaves half of it
    // visible.
    material_block_apply(panel_material(alpha < 1));
    const Vec4 black{0, 0, 0, static_cast<f32>(alpha)};
    screen_box_fill(left, top, right, bottom, black);
    // Puts the blended material back, so an opaque panel does not leave blending off for what is
    // drawn next.
    material_block_apply(panel_material(true));
}

}  // namespace

GUEST_FUNCTION(sub_00145E70, menu_panel_draw);
void menu_panel_draw() {
    // A quest notice gets a rectangle too, but does not count as an open menu here.
    menu_panel_set(*game_state == GameState::paused || *game_state == GameState::collectibles);
    menu_panel_draw_rectangle();
}

GUEST_FUNCTION(sub_00145EB0, menu_panel_draw_rectangle);
void menu_panel_draw_rectangle() {
    // In play, too: what is drawn next relies on it.
    render_reset_draw_state();
    render_enable_lighting(false);
    render_enable_fog(false);
    switch (*game_state) {
        case GameState::paused:
            draw_panel(60, 64, 580, 440, 0.5);
            break;
        case GameState::collectibles:
            draw_panel(0, 0, 640, 480, 1);
            break;
        case GameState::quest_notice:
            draw_panel(150, 140, 500, 440, 0.5);
            break;
        default:
            break;
    }
}

GUEST_FUNCTION(sub_001460E0, menu_panel_set);
void menu_panel_set(bool on) {
    *menu_panel_is_on = on;
}

GUEST_FUNCTION(sub_00145E50, menu_panel_reset);
void menu_panel_reset() {
    menu_panel_set(false);
}

GUEST_FUNCTION(sub_00145EA0, menu_panel_clear);
void menu_panel_clear() {
    menu_panel_set(false);
}

GUEST_FUNCTION(sub_00145E60, menu_panel_do_nothing);
void menu_panel_do_nothing() {}

}  // namespace title
