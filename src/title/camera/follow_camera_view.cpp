// Turns the place of the camera behind the hero into the picture's view, and notices what the player wants of it.
#include "title/camera/follow_camera_view.h"

#include <algorithm>
#include <numbers>

#include "title/actors/actor_record.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_drift_path.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/camera/scripted_camera_table.h"
#include "title/hero/climbing/vertical_ride.h"
#include "title/hero/controller.h"
#include "title/hud/focus_marker.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix_builders.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/current_play.h"
#include "title/system/engine_config.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

/// What the camera looks at: the anchor, behind which it stays a little, or the target of a camera path.
static void aim() {
    constexpr Number too_near{0x1FAC6C, 10};
    constexpr f32 weight = 0.5f;
    Vec4 goal = *camera_anchor;
    if (*scripted_point_in_use) {
        const Ptr<NamedObject> target = scripted_camera_table_get_target();
        if (target && target->frame && target != *camera_target) {
            goal.xyz() = scene_frame_world(target->frame).translation();
        }
        *projection_factor_x = *projection_factor_y = static_cast<f32>(scripted_camera_table_get_value());
    }
    if (distance(*camera_position, *camera_anchor) < too_near) {
        *camera_may_rise = true;
    }
    *camera_reference = *placement_is_running ? *camera_anchor : interpolate(*camera_reference, *camera_anchor, weight);
    *camera_look_at = *placement_is_running ? goal : interpolate(*camera_look_at, goal, weight);
}

/// Looks up or down to what the hero aims at, by a share of the way in each frame.
static void tilt_to_focus() {
    constexpr Number share{0x1FABE4, 0.2};
    if (*focus_object && *view_tilts_to_focus) {
        const f64 half_height = engine_config->height / 2.0;
        const f64 rise = (half_height - *focus_marker_screen_y) / half_height / (*view_camera)->y_scale;
        const f64 away = distance(*camera_position, *camera_look_at);
        camera_look_at->y = static_cast<f32>(camera_look_at->y + rise * away * share);
    }
}

static Mat4 make_view() {
    constexpr u32 sides = 4;
    Mat4 view = identity;
    if (*camera_side_is_active && *camera_side >= sides) {
        // Straight down, where a look-at matrix has no direction for its other axes.
        constexpr f32 right_angle = std::numbers::pi_v<f32> / 2;
        Mat4 turn = identity;
        mat4_rotate_x(view, right_angle);
        mat4_rotate_y(turn, right_angle);
        view = view * turn;
    } else {
        mat4_set_look_at_rolled(view, camera_position->xyz(), camera_look_at->xyz(), 0);
    }
    view.translation() = camera_position->xyz();
    return view;
}

/// Scripts put the hero or the camera elsewhere at once. Pictures between two steps would come from half way, and the
/// view would get into no other room through a wall.
static void show(const Mat4& view) {
    constexpr f32 farthest_step = 300;  // more than the fastest flight makes
    if (distance(view.translation(), scene_frame_world(*view_camera).translation()) > farthest_step) {
        follow_camera_cut(view);
    } else {
        scene_frame_move(*view_camera, view);
    }
}

/// Holding the look control for some frames shows the world through the hero's eyes.
static void look_around_on_request() {
    constexpr u32 frames_to_hold = 8;
    const HeroState state = follow_camera_hero_state();
    const bool can_look = state == HeroState::on_foot || state == HeroState::at_wall || state == HeroState::aiming ||
                          state == HeroState::dodging || state == HeroState::idling || state == HeroState::riding;
    const bool is_held = pad_control(look_start_control).value != 0;
    if (*focus_object || !is_held) {
        *look_around_frames = 0;
    } else if (can_look && !*placement_is_running && ++*look_around_frames > frames_to_hold) {
        *look_around_frames = 0;
        *recentre_is_due = false;
        const auto controller = hero_controller_get();
        const bool rides_on =
            state == HeroState::riding && controller->scratch<HeroTravelState>().phase != HeroTravelState::standing;
        if (state != HeroState::at_wall && !rides_on) {
            camera_manager_request_mode(CameraMode::look_around);
        }
    }
}

/// Whether the player moves the hero or the camera.
static bool player_steers() {
    return std::ranges::any_of(std::initializer_list<Ptr<PadControl>>{move_horizontal_control, move_vertical_control,
                                                                      camera_swing_control, camera_zoom_control},
                               [](Ptr<PadControl> control) { return pad_control(control).value != 0; });
}

/// A camera that is left alone for two seconds drifts back behind the hero, once.
static void drift_when_idle() {
    constexpr f32 patience = 2;  // seconds
    if (player_steers()) {
        *drift_wait = 0;
        *drift_is_running = false;
        *drift_is_barred = false;
        if (*kept_near_distance != 0) {  // the player takes over from a snapped placement
            *camera_near_distance = *kept_near_distance;
            *kept_near_distance = 0;
        }
        return;
    }
    *drift_wait = std::min(static_cast<f32>(*drift_wait + *frame_duration), patience);
    if (*drift_wait >= patience && !*drift_is_barred) {
        camera_drift_begin();
    }
}

GUEST_FUNCTION(sub_00016450, follow_camera_update_view);
void follow_camera_update_view() {
    aim();
    tilt_to_focus();
    if (!*script_view_volume) {
        show(make_view());
    }
    look_around_on_request();
    if (!*placement_is_running) {
        drift_when_idle();
    }
}

}  // namespace title
