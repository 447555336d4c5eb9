// The way back behind the hero of a camera that nobody needs.
#include "title/camera/camera_drift_path.h"

#include <algorithm>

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

static void end_drift() {
    *drift_is_barred = false;
    *drift_is_running = false;
    *drift_wait = 0;
}

constexpr Ptr<f32> drift_parameter{0x32036C};  // place on drift_path

/// From the point of the path that the camera has passed last.
static f64 way_to_next_point() {
    const u32 last = std::min(static_cast<u32>(*drift_parameter), drift_path->point_count - 2);
    return distance(drift_points[last], drift_points[last + 1]);
}

GUEST_FUNCTION(sub_00012EB0, camera_drift_path_update);
void camera_drift_path_update() {
    constexpr Number least_distance{0x1FABB8, 100}, step{0x1FABBC, 0.05};
    constexpr f64 most_units_a_step = 12;  // by the step alone, a long way would be a jerk
    if (!*drift_is_running) {
        return;
    }
    const HeroState state = follow_camera_hero_state();
    if (*negative_swing_is_blocked || *positive_swing_is_blocked || *scripted_point_in_use || *camera_side_is_active ||
        *follow_camera_is_frozen || *camera_goal_is_active || state == HeroState::hanging ||
        state == HeroState::at_wall || state == HeroState::flying || state == HeroState::riding) {
        *drift_is_running = false;  // going on later, it would jump back; a new one each time would rock the camera
        return;
    }
    if (distance(camera_position->xyz(), camera_anchor->xyz()) < least_distance) {
        end_drift();
        return;
    }
    Vec4 point;
    curve_path_evaluate(drift_path, *drift_parameter, &point, nullptr);
    follow_camera_pull(point.xyz(), 1);
    *camera_pending_move = {};  // the chase would pull against it
    *drift_parameter =
        static_cast<f32>(*drift_parameter + std::min<f64>(step, most_units_a_step / way_to_next_point()));
    if (*drift_parameter >= static_cast<f32>(drift_path->point_count - 1)) {
        *drift_is_running = false;
    }
}

GUEST_FUNCTION(sub_000157E0, camera_drift_path_build);
void camera_drift_path_build() {
    constexpr Number least_way{0x1FABF0, 30};
    const Mat4& target = scene_frame_world((*camera_target)->frame);
    const Vec3 &position = camera_position->xyz(), &anchor = camera_anchor->xyz();
    Vec3 &goal = drift_points[1].xyz(), &end = drift_points[2].xyz();

    drift_points[0] = *camera_position;
    goal = target.translation() - target.axis(2) * static_cast<f32>(distance(position, anchor));
    end = anchor + rotate({0, 0, -camera_distance_offset().distance}, target);
    goal.y = end.y = anchor.y;

    *drift_parameter = 0;
    drift_path->point_count = 3;
    const f64 to_goal = distance(goal, position), to_end = distance(end, position);
    const Vec3 from_target = position - target.translation();
    if (dot(from_target, target.axis(2)) > 0) {
        // The camera is before him and would go through him, be thrown back and set out again: it goes round him.
        const f64 side = dot(from_target, target.axis(0)) < 0 ? -1 : 1;
        const f64 away = (distance(position, anchor) + distance(end, anchor)) / 2;
        goal = anchor + target.axis(0) * static_cast<f32>(side * away);
    } else if (to_end > to_goal || to_goal < least_way) {
        goal = end;
        drift_path->point_count = 2;
    }
}

}  // namespace title
