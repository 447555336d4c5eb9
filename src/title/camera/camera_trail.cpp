// The hero's way, which leads the camera round corners.
#include "title/camera/camera_trail.h"

#include <algorithm>
#include <cmath>

#include "title/camera/camera_colliders.h"
#include "title/camera/camera_distance.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/camera_sight.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/system/game_state.h"

namespace title {

const Vec3& camera_trail_point() {
    return camera_trail[*trail_tail].xyz();
}

/// By how much the camera is too low.
static f32 height_gap() {
    return *trail_height + camera_trail_point().y - camera_position->y;
}

constexpr Ptr<f32> pressed_trail_pull{0x210FDC};  // the same when it is too near

/// Share of the way to the trail in a frame, when the camera is too far from it.
constexpr Ptr<f32> stretched_trail_pull{0x210FD8};

GUEST_FUNCTION(sub_000140F0, camera_trail_pull);
void camera_trail_pull() {
    Vec3 line = camera_trail_point() - camera_position->xyz();
    const f32 stretch = static_cast<f32>(normalise(line) - *trail_length);
    const f32 share = stretch >= 0 ? *stretched_trail_pull : *pressed_trail_pull;
    camera_pending_move->xyz() += line * (share * stretch);
}

GUEST_FUNCTION(sub_00014190, camera_trail_follow_height);
void camera_trail_follow_height() {
    constexpr Number share{0x1FABE4, 0.2};
    camera_displacement->y = static_cast<f32>(camera_displacement->y + height_gap() * share);
}

constexpr Ptr<f32> trail_height_pull{0x210FE0};  // the same for its height
constexpr Number trail_low_gap{0x1FABF4, -30};   // below it the camera sinks

GUEST_FUNCTION(sub_00014200, camera_trail_set_height);
void camera_trail_set_height() {
    constexpr Number high_gap{0x1FABF0, 30}, sink{0x1FABE8, -5};
    constexpr f32 climb = 5;
    const f32 gap = height_gap();
    const bool is_in_stairs_room = camera_is_in_room(stairs_room_name);
    f32& height = camera_displacement->y;
    if (gap < trail_low_gap) {
        const bool hero_goes_on = pad_control(move_vertical_control).value >= 0;
        if (is_in_stairs_room && hero_goes_on) {
            return;
        }
        height = static_cast<f32>(sink);
    } else if (is_in_stairs_room && gap > high_gap) {
        height = climb;
    }
    height += *trail_height_pull * std::max(gap, 0.0f);
}

void camera_trail_keep_height() {
    camera_trail_set_height();
    if (const f32 gap = height_gap(); gap < trail_low_gap) {
        // Half of what it has to: going on at full speed, or against what lifts it over an edge, it would shake.
        f32& height = camera_displacement->y;
        height = static_cast<f32>(std::max<f64>(height, (gap - trail_low_gap) / 2));
    }
}

void camera_trail_chase() {
    camera_trail_pull();
    camera_trail_keep_height();
    if (height_gap() < 0) {
        // Or it would bob up and down above the hero, and get into walls.
        camera_pending_move->y = std::min(camera_pending_move->y, 0.0f);
    }
}

GUEST_FUNCTION(sub_000180A0, camera_trail_restart);
void camera_trail_restart() {
    *trail_head = (*trail_head + 1) % camera_trail.size();
    camera_position->xyz() = camera_anchor->xyz();
    camera_trail[*trail_head] = *camera_anchor;
    follow_camera_place();
}

/// False when the camera was placed afresh, since the trail was full.
static bool record_anchor() {
    if (*trail_is_held) {
        return true;
    }
    const u32 next = (*trail_head + 1) % camera_trail.size();
    if (next == *trail_tail) {
        if (!*placement_is_running) {
            camera_trail_restart();
            return false;
        }
        *trail_tail = (*trail_tail + 1) % camera_trail.size();
    }
    *trail_head = next;
    camera_trail[next] = *camera_anchor;
    return true;
}

/// The last point that the camera sees in a row, from the tail on.
static u32 last_point_in_sight() {
    u32 last = *trail_tail;
    while (last != *trail_head) {
        const u32 next = (last + 1) % camera_trail.size();
        if (camera_sight_is_blocked(camera_position->xyz(), camera_trail[next].xyz())) {
            break;
        }
        last = next;
    }
    return last;
}

/// Whether the chase would not lead the camera on, but push it away from the trail. Going on only where the tail stays,
/// it would shake on its way round a corner.
static bool is_near_tail() {
    return distance(camera_position->xyz(), camera_trail_point()) < *trail_length;
}

/// Goes to the corner behind which the trail leads on, and waits there: the chase would push it away again in every
/// other frame.
static void approach_tail() {
    constexpr f32 step = 30;
    Vec3 way = camera_trail_point() - camera_position->xyz();
    const f32 left = static_cast<f32>(normalise(way));
    camera_displacement->xyz() = way * std::min(step, left);
    *camera_pending_move = {};
    if (*distance_blend == 0) {
        camera_distance_blend_lower();
        *obstruction_moved_camera = true;
    }
}

/// Adds up what brings the hero into sight and the other movements of a frame. Where the player turns the camera about
/// as far as it goes back to see him, it rests: the chase leaves out the direction of what is left, which changes in
/// each frame, and the view would shake.
static Vec3 balance(const Vec3& to_sight, const Vec3& others) {
    constexpr f64 rest_share = 0.15;
    Vec3 sum = to_sight + others;
    const f64 left = std::hypot(sum.x, sum.z), rest = rest_share * std::hypot(others.x, others.z);
    if (left < 2 * rest && dot(to_sight, others) < 0) {
        const f32 share = static_cast<f32>(std::max(left / rest - 1, 0.0));
        sum.x *= share;
        sum.z *= share;
    }
    return sum;
}

/// Moves the camera to where it sees the hero better, but no farther than there is room: a wall would throw it back
/// again and again.
static void improve_sight(const Vec3& position) {
    Vec3& move = camera_displacement->xyz();
    const Vec3 other_moves = std::exchange(move, {});
    camera_sight_recovery_step(position, camera_trail_point());
    Vec3 ahead = move;
    if (const f64 way = normalise(ahead); way > 0) {
        Vec3 end = position + ahead * static_cast<f32>(way + *camera_radius);
        camera_sight_shorten(position, end);
        move = ahead * static_cast<f32>(std::max(distance(position, end) - *camera_radius, 0.0));
    }
    move = balance(move, other_moves);
}

GUEST_FUNCTION(sub_00018120, camera_trail_update);
void camera_trail_update() {
    if (!record_anchor()) {
        return;
    }
    const Vec3& position = camera_position->xyz();
    *anchor_is_in_sight = !camera_sight_is_blocked(position, camera_anchor->xyz());
    const u32 last = *anchor_is_in_sight ? *trail_head : last_point_in_sight();
    const bool stays = last == *trail_tail;
    *trail_tail = last;
    const bool is_in_flight = *current_level == Level::winglock_flight;
    if (is_in_flight) {
        // Off for the rest of the flight, they would leave the camera inside walls.
        *corrections_are_off = !*anchor_is_in_sight;
    }
    if (*anchor_is_in_sight) {
        improve_sight(position);
    } else if (!is_in_flight && !*sphere_blocks_sight && (stays || is_near_tail())) {
        approach_tail();
    }
}

}  // namespace title
