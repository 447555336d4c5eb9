// The way back behind the hero of a camera that nobody needs.
#include "title/camera/camera_drift_path.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_distance.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_sight.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/camera/follow_camera_view.h"
#include "title/maths/curve_path.h"
#include "title/objects/movers/object_motion.h"
#include "title/scene/scene_frame.h"
#include "title/system/hero_state.h"

namespace title {

constexpr Ptr<f32> drift_parameter{0x32036C};  // place on drift_path

/// Whether a script, the hero's state or a wall says where the camera is to be.
static bool is_needed_elsewhere() {
    const HeroState state = follow_camera_hero_state();
    return *negative_swing_is_blocked || *positive_swing_is_blocked || *scripted_point_in_use ||
           *camera_side_is_active || *follow_camera_is_frozen || *camera_goal_is_active ||
           state == HeroState::hanging || state == HeroState::at_wall || state == HeroState::flying ||
           state == HeroState::riding;
}

GUEST_FUNCTION(sub_00012EB0, camera_drift_path_update);
void camera_drift_path_update() {
    constexpr Number least_distance{0x1FABB8, 100}, step{0x1FABBC, 0.05};
    if (!*drift_is_running || is_needed_elsewhere()) {
        return;
    }
    if (distance(camera_position->xyz(), camera_anchor->xyz()) < least_distance) {
        *drift_is_barred = false;
        *drift_is_running = false;
        *drift_wait = 0;
        return;
    }
    Vec4 point;
    curve_path_evaluate(drift_path, *drift_parameter, &point, nullptr);
    follow_camera_pull(point.xyz(), 1);
    *drift_parameter = static_cast<f32>(*drift_parameter + step);
}

GUEST_FUNCTION(sub_000157E0, camera_drift_path_build);
void camera_drift_path_build() {
    constexpr Number least_way{0x1FABF0, 30};
    const Mat4& target = scene_frame_world((*camera_target)->frame);
    const Vec3 &position = camera_position->xyz(), &anchor = camera_anchor->xyz();
    Vec3 &goal = drift_points[1].xyz(), &end = drift_points[2].xyz();

    drift_points[0] = *camera_position;
    goal = target.translation() - target.axis(2) * static_cast<f32>(distance(position, target.translation()));
    end = anchor + rotate({0, 0, -camera_distance_offset().distance}, target);
    goal.y = end.y = anchor.y;

    *drift_parameter = 0;
    drift_path->point_count = 3;
    const f64 to_goal = distance(goal, position), to_end = distance(end, position);
    if (to_end > to_goal || to_goal < least_way) {
        drift_points[1] = drift_points[2];
        drift_path->point_count = 2;
    }
}

void camera_drift_begin() {
    camera_drift_path_build();
    const Mat4& target = scene_frame_world((*camera_target)->frame);
    const Vec3 &position = camera_position->xyz(), &anchor = camera_anchor->xyz();
    const Vec3 from_target = position - target.translation();
    if (dot(from_target, target.axis(2)) > 0) {
        // The camera is before him and would go through him, be thrown back and set out again: it goes round him.
        const f64 side = dot(from_target, target.axis(0)) < 0 ? -1 : 1;
        const f64 away = (distance(position, anchor) + distance(drift_points[2].xyz(), anchor)) / 2;
        drift_points[1].xyz() = anchor + target.axis(0) * static_cast<f32>(side * away);
        drift_path->point_count = 3;
    }
    *drift_is_running = *drift_is_barred = true;
}

/// The path leads to the height of the hero's head, and farther from him than need be. A camera that is in its place
/// already would sink and rise again, or go away and come back.
static Vec3 at_own_height(const Vec3& point) {
    const Vec3 &position = camera_position->xyz(), &anchor = camera_anchor->xyz();
    const f64 farthest = std::max<f64>(distance(position, anchor), camera_distance_offset().distance);
    const f64 away = std::min<f64>(distance(point, anchor), farthest), height = f64{position.y} - anchor.y;
    const f64 along = std::sqrt(std::max(away * away - height * height, 0.0));
    const Vec3 place = anchor + normalised(Vec3{point.x - anchor.x, 0, point.z - anchor.z}) * static_cast<f32>(along);
    return {place.x, position.y, place.z};
}

/// By the game's step alone, a long way would be a jerk.
static f32 longest_step(f32 parameter) {
    constexpr f64 most_units = 12;
    const u32 last = std::min(static_cast<u32>(parameter), drift_path->point_count - 2);
    return static_cast<f32>(most_units / distance(drift_points[last], drift_points[last + 1]));
}

/// Whether a wall behind the camera has made it rise above him. From there, every way back would turn the view round at
/// once: it waits until he or the player moves.
static bool looks_down_before_wall() {
    const Vec3 way = camera_position->xyz() - camera_anchor->xyz();
    return *camera_may_rise && length(Vec3{way.x, 0, way.z}) < way.y;
}

void camera_drift_step() {
    if (is_needed_elsewhere() || looks_down_before_wall() || *placement_is_running) {
        // Going on later, it would jump back, also from where the camera is placed afresh; a new one each time would
        // rock it.
        *drift_is_running = false;
    }
    const Vec3 other_moves = camera_displacement->xyz();
    const f32 parameter = *drift_parameter;
    camera_drift_path_update();
    if (!*drift_is_running) {
        return;
    }
    const Vec3 point = camera_position->xyz() + camera_displacement->xyz() - other_moves;
    camera_displacement->xyz() = other_moves;
    follow_camera_pull(at_own_height(point), 1);
    *camera_pending_move = {};  // the chase would pull against it
    *drift_parameter = std::min(*drift_parameter, parameter + longest_step(parameter));
    *drift_is_running = *drift_parameter < static_cast<f32>(drift_path->point_count - 1);
}

}  // namespace title
