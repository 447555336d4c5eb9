// The player turns the camera around the hero and chooses how near it stays.
#include "title/camera/camera_stick.h"

#include <algorithm>
#include <utility>

#include "title/camera/camera_distance.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/camera_sight.h"
#include "title/camera/camera_trail.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix_builders.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

static bool swing_is_blocked() {
    return *swing_input < 0 ? *negative_swing_is_blocked : *positive_swing_is_blocked;
}

static Mat4 swing_turn() {
    constexpr Number speed{0x1FAC34, 0.03};
    Mat4 turn = identity;
    mat4_set_euler_angles(turn, 0, static_cast<f32>(*swing_input * speed), 0);
    return turn;
}

/// Turns the camera around its anchor, unless a wall is in the way.
static void swing() {
    if (!swing_is_blocked()) {
        const Vec3 line = camera_position->xyz() - camera_anchor->xyz();
        camera_displacement->xyz() += rotate(line, swing_turn()) - line;
    }
}

/// Goes one level on when the stick passes its threshold, not in every frame in which it is beyond.
static void step_zoom(bool is_beyond, b8& is_held, s32 step) {
    constexpr s32 last_level = 3;
    if (is_beyond && !is_held) {
        const s32 level = static_cast<s32>(*zoom_level) + step;
        if (level >= 0 && level <= last_level) {
            *zoom_level = static_cast<u32>(level);
        }
        *zoom_value = static_cast<f32>(zoom_values[*zoom_level]);
    }
    is_held = is_beyond;
}

constexpr Ptr<f32> zoom_input{0x320388};
constexpr Ptr<b8> zoom_in_is_held{0x3203A0};
constexpr Ptr<b8> zoom_out_is_held{0x3203A1};

static bool is_obeyed() {
    return *camera_mode == CameraMode::follow && *anchor_is_in_sight && !*scripted_point_in_use &&
           follow_camera_hero_state() != HeroState::at_wall && !*placement_is_running;
}

static bool hero_moves() {
    return pad_control(move_horizontal_control).value != 0 || pad_control(move_vertical_control).value != 0;
}

GUEST_FUNCTION(sub_00014ED0, camera_stick_update);
void camera_stick_update() {
    constexpr Number swing_scale{0x1FAC3C, 1.5}, smoothing{0x1FAC38, 0.1}, zoom_out_threshold{0x1FAC2C, 0.8};
    constexpr Number zoom_in_threshold{0x1FAC30, -0.8};  // stick value below which the camera zooms in
    if (!is_obeyed()) {
        return;
    }
    const auto read = [](Ptr<PadControl> control) { return pad_control(control).value; };
    const f32 direction = player_options->camera_stick_is_plain ? 1.0f : -1.0f;
    const f64 wanted = read(camera_swing_control) * direction * swing_scale;
    *swing_input = static_cast<f32>(*swing_input + (wanted - *swing_input) * smoothing);
    *zoom_input = read(camera_zoom_control) * direction;

    if (hero_moves() && !*camera_was_pushed && !*trail_is_held) {
        *zoom_value = static_cast<f32>(zoom_values[*zoom_level]);
    }
    swing();
    const f32 zoom = read(camera_zoom_control);
    step_zoom(zoom < zoom_in_threshold, *zoom_in_is_held, 1);
    step_zoom(zoom > zoom_out_threshold, *zoom_out_is_held, -1);
    *camera_was_pushed = false;
}

/// How far the camera can go a way before a wall begins to block the swing. Beyond, it would come back from there again
/// and again.
static f32 room_for(const Vec3& way, f32 farthest) {
    const Vec3& position = camera_position->xyz();
    Vec3 end = position + normalised(way) * (farthest + camera_swing_reach);
    if (!camera_sight_shorten(position, end)) {
        return farthest;
    }
    return std::clamp(static_cast<f32>(distance(position, end)) - camera_swing_reach, 0.0f, farthest);
}

/// Ends a swing at a wall, until the camera has come near enough to the hero to pass: else it could turn no way in a
/// corner. While it looks down on a hero who pushes against the wall behind it, it turns only as far as it keeps a wall
/// there: where there is room, it would let him walk on below it, and the view would turn round.
static void hold_swing_at_walls(Vec3& way) {
    constexpr f32 least = 1e-3f;  // of less, rounding leaves a step to anywhere, and the chase leaves out its direction
    constexpr f32 ahead = 20;     // coming nearer only where a wall holds it, the camera would rock
    if (std::fabs(*swing_input) < least) {
        way = {};
        return;
    }
    const f32 wanted = length(way), farthest = wanted + ahead;
    const f32 room = swing_is_blocked() ? 0 : room_for(way, farthest);
    if (room < farthest) {
        camera_distance_blend_lower();
    }
    const bool would_pass_him = hero_moves() && *camera_may_rise && !camera_goals_has_no_room(swing_turn());
    const f32 share = room == 0 || would_pass_him ? 0 : std::min(room / wanted, 1.0f);
    *swing_input *= share;  // or it would shake, at full speed between two frames at the wall
    way = way * share;
}

void camera_stick_turn_view() {
    if (!is_obeyed()) {
        return;
    }
    Vec3& way = camera_displacement->xyz();
    const Vec3 other_moves = std::exchange(way, {});
    camera_stick_update();
    hold_swing_at_walls(way);
    way += other_moves;
}

}  // namespace title
