// An after-image of the screen, which fades in and out over the picture.
#include "title/effects/screen/screen_tint.h"

#include <algorithm>

#include "title/drawing/material_block.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/screen_grab.h"

namespace title {

static constexpr MaterialBlock tint_material{
    .colours = MaterialBlock::texture_by_colour,
    .clamping = {MaterialBlock::clamped},
    .source_blend = MaterialBlock::by_alpha,
    .destination_blend = MaterialBlock::by_rest_of_alpha,
    .depth_comparison = MaterialBlock::always_visible,
    .culling = MaterialBlock::cull_nothing,
};

constexpr Ptr<MaterialBlock> screen_tint_material{0x34F9B8};
constexpr Ptr<u32> screen_tint_frame_count{0x34FA14};  // frames drawn since the last start
constexpr Ptr<u32> screen_tint_is_rising{0x34FA0C};    // 1: fades towards its target; 0: fades out
constexpr Ptr<f32> screen_tint_target{0x34FA10};       // 0 to 1

GUEST_FUNCTION(sub_000F0ED0, screen_tint_reset);
void screen_tint_reset() {
    screen_tint_grab_release();
    screen_grab_acquire_first();
    *screen_tint_material = tint_material;
    *screen_tint_frame_count = 0;
    *screen_tint_is_rising = 0;
    *screen_tint_strength = *screen_tint_target = 0;
}

GUEST_FUNCTION(sub_000F0F50, screen_tint_release);
void screen_tint_release() {
    screen_grab_release_first();
}

constexpr Ptr<u32> screen_tint_has_picture{0x34FA1C};  // 1 while it holds a use of second_screen_grab

GUEST_FUNCTION(sub_000F0F60, screen_tint_grab_acquire);
void screen_tint_grab_acquire() {
    if (!*screen_tint_has_picture) {
        screen_grab_acquire_second();
        *screen_tint_has_picture = 1;
    }
}

GUEST_FUNCTION(sub_000F0F80, screen_tint_grab_release);
void screen_tint_grab_release() {
    if (*screen_tint_has_picture) {
        screen_grab_release_second();
        *screen_tint_has_picture = 0;
    }
}

GUEST_FUNCTION(sub_000F0FA0, screen_tint_start);
void screen_tint_start(f32 target) {
    *screen_tint_is_rising = 1;
    *screen_tint_target = target;
    *screen_tint_frame_count = 0;
}

GUEST_FUNCTION(sub_000F0FD0, screen_tint_stop);
void screen_tint_stop() {
    *screen_tint_is_rising = 0;
}

static void fade() {
    constexpr Number rate{0x1FB5F4, 0.25};  // in a second
    const f32 step = static_cast<f32>(*effect_frame_time * rate);
    f32& strength = *screen_tint_strength;
    if (*screen_tint_is_rising) {
        if (strength < *screen_tint_target) {
            strength = std::min(strength + step, *screen_tint_target);
        }
    } else if (strength > 0) {
        strength = std::max(strength - step, 0.0f);
    }
}

/// How much of the last picture stays. It holds those before, so that it stays longer the faster pictures follow.
static f32 picture_alpha() {
    const f64 alpha = *screen_tint_strength * 0.5, age = alpha / (1 - alpha);  // on average, in the console's frames
    return static_cast<f32>(age / (age + effect_frame_steps()));
}

/// Draws the last picture over this one, a little larger; or only white, while there is no picture.
static void draw_over_screen() {
    constexpr f32 width = 640, height = 480, enlargement = 1.045f;
    constexpr Vec2 picture_begin{0, 0}, picture_end{1, 1};
    render_reset_draw_state();
    render_set_viewport(-1, 1, -enlargement, enlargement);
    screen_tint_material->textures[0] = screen_grab_get_second_texture();
    const bool has_picture = bool{screen_tint_material->textures[0]};
    material_block_apply(*screen_tint_material);
    const Vec4 colour{1, 1, 1, has_picture ? picture_alpha() : *screen_tint_strength};
    screen_box_draw(0, 0, width, height, &picture_begin, &picture_end, &colour, 0);
    render_use_whole_viewport();
}

GUEST_FUNCTION(sub_000F0FE0, screen_tint_draw);
void screen_tint_draw() {
    constexpr Number least_strength{0x20AFF8, 1e-6};
    fade();
    if (*screen_tint_has_picture && *screen_tint_strength > least_strength) {
        if (*screen_tint_frame_count) {
            draw_over_screen();
        }
        screen_grab_capture_second();
        ++*screen_tint_frame_count;
    }
}

}  // namespace title
