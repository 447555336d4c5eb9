// The two black bars: how far they are closed, and how they move.
#include "title/cutscenes/cutscene_bars.h"

#include <algorithm>

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/scene/camera_node.h"
#include "title/system/extras.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

namespace title {

constexpr f32 width = 640, height = 480;

constexpr Ptr<f32> cutscene_bars_height{0x32E1F8};  // of the two black bars now; 0 when they are open

static void draw_bars() {
    constexpr Number difference{0x1FABD0, 50};  // of the two bars' heights
    constexpr Vec4 black{0, 0, 0, 1};
    render_reset_draw_state();
    material_block_apply({.clamping = {MaterialBlock::clamped},
                          .source_blend = MaterialBlock::in_full,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    screen_box_fill(0, 0, width, static_cast<f32>(*cutscene_bars_height - difference), black);
    screen_box_fill(0, height - *cutscene_bars_height, width, height, black);
}

constexpr Ptr<f32> cutscene_bars_time{0x32E200};  // frame time of their last step

GUEST_FUNCTION(sub_0002A600, cutscene_bars_draw);
void cutscene_bars_draw() {
    if (*cutscene_bars_state == CutsceneBarsState::none) {
        return;
    }
    if (cutscene_bars_are_drawn()) {
        draw_bars();
    }

    constexpr Number speed{0x1FC894, 150};
    const f64 step = (f64{*frame_clock_seconds} - *cutscene_bars_time) * speed;
    if (*cutscene_bars_state == CutsceneBarsState::closing) {
        constexpr Number cutscene_bar_height{0x1FC8AC, 110};  // of the closed lower bar
        *cutscene_bars_height = static_cast<f32>(std::min(*cutscene_bars_height + step, f64{cutscene_bar_height}));
        if (*cutscene_bars_height >= cutscene_bar_height) {
            *cutscene_bars_state = CutsceneBarsState::closed;
        }
    } else if (*cutscene_bars_state == CutsceneBarsState::opening) {
        *cutscene_bars_height = static_cast<f32>(std::max(*cutscene_bars_height - step, 0.0));
        if (*cutscene_bars_height <= 0) {
            *cutscene_bars_state = CutsceneBarsState::none;
        }
    }
    *cutscene_bars_time = *frame_clock_seconds;
}

static void set_view_fade(f64 amount) {
    if (const Ptr<CameraNode> camera = *view_camera) {
        camera->fade_amount = static_cast<f32>(amount);
    }
}

GUEST_FUNCTION(sub_0002A590, cutscene_bars_close);
void cutscene_bars_close() {
    constexpr Number behind_bars{0x1FC8A8, 0.15};
    if (*cutscene_bars_state == CutsceneBarsState::none) {
        *cutscene_bars_time = *frame_clock_seconds;
        *cutscene_bars_height = 0;
    }
    set_view_fade(behind_bars);
    *cutscene_bars_state = CutsceneBarsState::closing;
}

GUEST_FUNCTION(sub_0002A5E0, cutscene_bars_open);
void cutscene_bars_open() {
    *cutscene_bars_state = CutsceneBarsState::opening;
    set_view_fade(0);
}

GUEST_FUNCTION(sub_0002A550, cutscene_bars_reset);
void cutscene_bars_reset() {
    *cutscene_bars_state = CutsceneBarsState::none;
    *cutscene_bars_height = 0;
}

GUEST_FUNCTION(sub_0002A570, cutscene_bars_clear_view);
void cutscene_bars_clear_view() {
    set_view_fade(0);
}

GUEST_FUNCTION(sub_0002A780, cutscene_bars_get_state);
CutsceneBarsState cutscene_bars_get_state() {
    return *cutscene_bars_state;
}

}  // namespace title
