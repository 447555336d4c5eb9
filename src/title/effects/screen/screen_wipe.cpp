// A white rectangle that grows, stays until somebody takes it away, and fades.
#include "title/effects/screen/screen_wipe.h"

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"

namespace title {

// Lays white over the whole screen in three stages, for as long as the user count is above zero.
// Starting and fading merely record a state and a progress; screen_wipe_draw then adds the frame
// time, changes the state once progress passes 1, and draws what the state asks for. Growing and a
// full fade thus last about a second each, while covering stays until a fade or a new start.
static constexpr f32 width = 640, height = 480;

constexpr Ptr<u32> screen_wipe_users{0x35636C};
constexpr Ptr<ScreenWipeState> screen_wipe_state{0x35635C};
constexpr Ptr<EffectMaterial> screen_wipe_material{0x3562F8};

GUEST_FUNCTION(sub_0013FA40, screen_wipe_create);
void screen_wipe_create() {
    // Only the first user sets up state and material, so a later one leaves a running wipe as it
    // is.
    if ((*screen_wipe_users)++ == 0) {
        *screen_wipe_state = ScreenWipeState::none;
        effect_material_init(*screen_wipe_material, screen_wipe_texture, BlendMode::blend, MaterialFlag::tinted);
        screen_wipe_material->block.clamping[0] = MaterialBlock::clamped;
    }
}

GUEST_FUNCTION(sub_0013FA80, screen_wipe_release);
void screen_wipe_release() {
    // The count is tested before it is lowered, since an unsigned zero would wrap round to a huge
    // number.
    if (*screen_wipe_users && --*screen_wipe_users == 0) {
        effect_material_release(*screen_wipe_material);
    }
}

static void enter(ScreenWipeState state, f32 progress = 0) {
    *screen_wipe_state = state;
    *screen_wipe_progress = progress;
}

constexpr Ptr<f32> screen_wipe_x{0x356358};  // where it begins, 0 to 1 of the screen's width
constexpr Ptr<f32> screen_wipe_y{0x356360};  // 0 to 1 of the screen's height
constexpr Ptr<u32> screen_wipe_is_textured{0x356368};

GUEST_FUNCTION(sub_0013FAA0, screen_wipe_start);
// Begins again at progress 0 even when a wipe is under way; the third argument is ignored.
void screen_wipe_start(f32 x, f32 y, f32, u32 textured) {
    if (*screen_wipe_users) {
        *screen_wipe_x = x;
        *screen_wipe_y = y;
        *screen_wipe_is_textured = textured;
        enter(ScreenWipeState::growing);
    }
}

GUEST_FUNCTION(sub_0013FAF0, screen_wipe_fade);
void screen_wipe_fade() {
    screen_wipe_fade_from(0, 0);
}

GUEST_FUNCTION(sub_0013FB10, screen_wipe_fade_from);
// A value of 50 enters the fade at progress 0.5, so the white starts at about half strength; 0
// gives the full fade.
void screen_wipe_fade_from(f32, f32 value) {
    constexpr Number unit{0x1FABC8, 0.01};
    if (*screen_wipe_users) {
        enter(ScreenWipeState::fading, static_cast<f32>(value * unit));
    }
}

// Each edge moves evenly from the starting point to its side of the screen: with x = 0.25 and
// progress 0.5, the box spans 0.125 to 0.625 of the width.
static void draw_growing_picture() {
    const f32 x = *screen_wipe_x, y = *screen_wipe_y, progress = *screen_wipe_progress;
    const Vec2 begin{x * (1 - progress), y * (1 - progress)};
    const Vec2 end{x + (1 - x) * progress, y + (1 - y) * progress};
    const CurrentMaterial material(*screen_wipe_material);
    // The same fractions serve as texture coordinates, so the picture stands still while the box
    // uncovers more of it.
    screen_box_draw(begin.x * width, begin.y * height, end.x * width, end.y * height, &begin, &end, &white, 1);
}

static void cover_screen(f32 alpha) {
    const Vec4 colour{1, 1, 1, alpha};
    material_block_apply({.clamping = {MaterialBlock::clamped},
                          .source_blend = MaterialBlock::by_alpha,
                          .destination_blend = MaterialBlock::by_rest_of_alpha,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    screen_box_fill(0, 0, width, height, colour);
}

GUEST_FUNCTION(sub_0013FB40, screen_wipe_draw);
void screen_wipe_draw() {
    if (!*screen_wipe_users) {
        return;
    }
    *screen_wipe_progress += *effect_frame_time;
    // Comes before the drawing, so that no alpha below is made from a progress above 1. Covering
    // and none keep their state and just count from 0 again.
    if (*screen_wipe_progress > 1) {
        const ScreenWipeState state = *screen_wipe_state;
        enter(state == ScreenWipeState::growing  ? ScreenWipeState::covering
              : state == ScreenWipeState::fading ? ScreenWipeState::none
                                                 : state);
    }
    render_reset_draw_state();
    switch (*screen_wipe_state) {
        case ScreenWipeState::growing:
            if (*screen_wipe_is_textured) {
                draw_growing_picture();
            }
            // The white nears full strength as progress nears 1, so covering takes over without a
            // jump.
            cover_screen(*screen_wipe_progress);
            break;
        case ScreenWipeState::covering:
            cover_screen(1);
            break;
        case ScreenWipeState::fading:
            cover_screen(1 - *screen_wipe_progress);
            break;
        default:
            break;
    }
}

}  // namespace title
