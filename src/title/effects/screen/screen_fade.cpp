// A black box over the picture, whose opacity follows the clock. A fade begins where the last one stands.
#include "title/effects/screen/screen_fade.h"

#include <algorithm>

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/levels/loading_icon.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

namespace title {

// Keeps one fade as a start time, an end time and a direction, and works out from the clock how
// much of the picture shows. Starting a fade puts its start time far enough back to match the
// present progress, so a change of direction does not jump. Drawing lays the black box over the
// picture and notes when the end of the fade has been reached, and screen_fade_is_black relies on
// that note.
constexpr Ptr<f32> fade_start{0x342D30};  // frame_time at which the fade began

GUEST_FUNCTION(sub_000DC720, screen_fade_get_progress);
f64 screen_fade_get_progress() {
    const bool is_to_black = *screen_fade_direction == FadeDirection::to_black;
    const f32 duration = *fade_end - *fade_start, now = *frame_clock_seconds;
    // A fade without length is already at its end, and must not reach the division below.
    if (duration <= 0) {
        return is_to_black ? 0 : 1;
    }
    // A fade to black from 10 to 12 gives (12 - 10.5) / 2 = 0.75 at 10.5, and a fade to the
    // picture gives 0.25 there.
    return std::clamp((is_to_black ? *fade_end - now : now - *fade_start) / duration, 0.0f, 1.0f);
}

constexpr Ptr<f32> fade_blink_start{0x342D34};  // game clock since which the loading icon blinks

/// The new fade has the present progress at the present moment.
static void start(FadeDirection direction, f32 share_behind, f32 duration) {
    *fade_start = *frame_clock_seconds - share_behind * duration;
    *fade_end = *fade_start + duration;
    *fade_blink_start = *game_clock;
    *screen_fade_direction = direction;
    *fade_is_drawn = false;
}

GUEST_FUNCTION(sub_000DC7C0, screen_fade_start_to_black);
void screen_fade_start_to_black(f32 duration) {
    // The share already done is what is missing from the picture. At progress 0.25 with a duration
    // of 2, the start lies 1.5 seconds back and 0.5 seconds remain.
    start(FadeDirection::to_black, static_cast<f32>(1 - screen_fade_get_progress()), duration);
}

GUEST_FUNCTION(sub_000DC880, screen_fade_start_to_picture);
void screen_fade_start_to_picture(f32 duration) {
    start(FadeDirection::to_picture, static_cast<f32>(screen_fade_get_progress()), duration);
}

GUEST_FUNCTION(sub_000DC950, screen_fade_is_black);
bool screen_fade_is_black() {
    return *screen_fade_direction == FadeDirection::to_black && *fade_is_drawn;
}

bool screen_fade_await_black(f32 duration) {
    // Callers can ask again and again: a new start each time would clear fade_is_drawn, and the
    // answer would never be true.
    if (*screen_fade_direction != FadeDirection::to_black) {
        screen_fade_start_to_black(duration);
    }
    return screen_fade_is_black();
}

GUEST_FUNCTION(sub_000DCC60, screen_fade_is_covering);
bool screen_fade_is_covering() {
    return screen_fade_get_progress() < 1;
}

static void draw_box(f32 alpha) {
    material_block_apply({
        .clamping = {MaterialBlock::clamped},
        .destination_blend = MaterialBlock::by_rest_of_alpha,
        .depth_comparison = MaterialBlock::always_visible,
        .culling = MaterialBlock::cull_nothing,
    });
    const Vec4 shade{0, 0, 0, alpha};
    screen_box_fill(0, 0, 640, 480, shade);
}

/// Shows the player that the game goes on while the screen is black.
static void blink() {
    constexpr f32 half_periods_a_second = 4;
    // Each half period lasts a quarter of a second: the icon is hidden at first, shown from 0.25
    // to 0.5, then hidden again.
    const auto half_period = static_cast<s32>((*game_clock - *fade_blink_start) * half_periods_a_second);
    if (half_period % 2 != 0 && *loading_icon_picture) {
        const ResourceUse<TextureRecord> icon(*loading_icon_picture);
        if (icon) {
            loading_icon_draw(icon);
        }
    }
}

GUEST_FUNCTION(sub_000DC970, screen_fade_draw);
void screen_fade_draw() {
    const f32 progress = static_cast<f32>(screen_fade_get_progress());
    *fade_is_drawn = *fade_is_drawn || progress == (*screen_fade_direction == FadeDirection::to_black ? 0 : 1);
    if (progress == 1) {
        return;
    }
    render_reset_draw_state();
    draw_box(1 - progress);
    // The start of the blinking moves along until the screen is all black, so the first hidden
    // quarter second begins only then.
    if (progress != 0) {
        *fade_blink_start = *game_clock;
    } else {
        blink();
    }
}

}  // namespace title
