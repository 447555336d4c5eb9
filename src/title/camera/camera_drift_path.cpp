// The way back behind the hero of a camera that nobody needs.
#include "title/camera/camera_drift_path.h"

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

GUEST_FUNCTION(sub_00012EB0, camera_drift_path_update);
void camera_drift_path_update() {
    constexpr Ptr<const f32> least_distance{0x1FABB8}, step{0x1FABBC};
    if (!*drift_is_running) {
        return;
    }
    const HeroState state = follow_camera_hero_state();
    if (*negative_swing_is_blocked || *positive_swing_is_blocked || *scripted_point_in_use || *camera_side_is_active ||
        *follow_camera_is_frozen || *camera_goal_is_active || state == HeroState::hanging ||
        state == HeroState::at_wall || state == HeroState::flying || state == HeroState::riding) {
        end_drift();  // a new one begins where the camera then is: going on with this one, it would jump back
        return;
    }
    if (distance(camera_position->xyz(), camera_anchor->xyz()) < *least_distance) {
        end_drift();
        return;
    }
    Vec4 point;
    curve_path_evaluate(drift_path, *drift_parameter, &point, nullptr);
    follow_camera_pull(point.xyz(), 1);
    *camera_pending_move = {};  // the chase would pull against it
    *drift_parameter = static_cast<f32>(*drift_parameter + *step);
    if (*drift_parameter >= static_cast<f32>(drift_path->point_count - 1)) {
        *drift_is_running = false;
    }
}

GUEST_FUNCTION(sub_000157E0, camera_drift_path_build);
void camera_drift_path_build() {
    constexpr Ptr<const f32> least_way{0x1FABF0};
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
    if (to_end > to_goal || to_goal < *least_way) {
        goal = end;
        drift_path->point_count = 2;
    }
}

}  // namespace title
