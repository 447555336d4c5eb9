// Where the camera goes while the hero hangs, flies, travels up or stands with his back to a wall.
#include "title/camera/camera_goals.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/camera_sight.h"
#include "title/camera/camera_stick.h"
#include "title/camera/camera_trail.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/hero/climbing/back_to_wall.h"
#include "title/hero/controller.h"
#include "title/hero/states.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/movers/object_motion.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

static constexpr f32 goal_weight = 0.2f;  // share of the way to a goal in a frame

constexpr Ptr<b8> chase_is_plain{0x320379};  // no goal of the hero's state moves the camera

GUEST_FUNCTION(sub_000153B0, camera_goals_pull_beside);
void camera_goals_pull_beside() {
    constexpr Number peek_rise{0x1FAC3C, 1.5}, step_rise{0x1FABA8, 200}, zoom_drop{0x1FABD0, 50};
    constexpr f32 ahead = 200, peek_aside = 80, step_aside = 350;
    const ActorRecord& target = **camera_target;
    if (follow_camera_hero_state() != HeroState::at_wall || !target.models.pose) {
        return;
    }
    const auto& wall = hero_controller_get()->scratch<HeroWallState>();
    const bool steps =
        wall.phase != HeroWallState::stepping_to_wall &&
        (wall.playing_model == HeroModel::wall_step || wall.playing_model == HeroModel::second_wall_step);
    if (!wall.peek_side && !steps) {
        return;
    }

    Mat4 body;
    pose_object_get_node_matrix(target.models.pose, 0, body);
    body = body * scene_frame_world(target.frame);
    Vec3 goal = body.translation() + body.axis(2) * ahead;
    if (wall.peek_side) {
        goal += body.axis(0) * (wall.peek_side == HeroWallState::first_side ? -peek_aside : peek_aside);
        goal.y = static_cast<f32>(goal.y + target.volume.half_extents.y * peek_rise);
    } else {
        goal += body.axis(0) * (wall.playing_model == HeroModel::wall_step ? step_aside : -step_aside);
        goal.y = static_cast<f32>(goal.y + step_rise - *zoom_value * zoom_drop);
    }
    follow_camera_pull(goal, goal_weight);
    *camera_pending_move = {};
    *chase_is_plain = false;
}

/// While he hangs or rides, the camera shows him from the front instead of following him.
static bool shows_front() {
    return hero_state_camera_goal(follow_camera_hero_state()) == HeroCameraGoal::in_front;
}

/// Adds the way to a place to this frame's movement, if nothing stands in it.
static bool move_freely(const Vec3& place) {
    const Vec3& position = camera_position->xyz();
    Vec3 end = place;
    if (camera_sight_shorten(position, end)) {
        return false;
    }
    camera_displacement->xyz() += place - position;
    return true;
}

/// Has the camera go there, and tells the next place on its way.
static Vec3 place_towards_front() {
    constexpr Text near_goal_room_name{0x1FAC58, "rb"};
    constexpr Number hanging_rise{0x1FAC3C, 1.5};
    constexpr f32 riding_weight = 0.08f, hanging_weight = 0.03f, near_distance = 200, far_distance = 300;
    *camera_goal_is_set = true;
    const bool is_near = camera_is_in_room(near_goal_room_name) || *current_level == Level::bounce_lesson;
    const bool hangs = follow_camera_hero_state() == HeroState::hanging;
    const ActorRecord& target = **camera_target;
    const Mat4& world = scene_frame_world(target.frame);
    Vec3 goal = world.translation() + world.axis(2) * (is_near ? near_distance : far_distance);
    goal.y += target.volume.half_extents.y * (is_near ? 1.0f : 2.0f);
    if (hangs) {
        camera_displacement->y = static_cast<f32>(camera_displacement->y + hanging_rise);
    }
    return interpolate(camera_position->xyz(), goal, hangs ? hanging_weight : riding_weight);
}

GUEST_FUNCTION(sub_00015AE0, camera_goals_pull_in_front);
void camera_goals_pull_in_front() {
    if (shows_front() && move_freely(place_towards_front())) {
        *chase_is_plain = false;
    }
}

/// Leaves out what of a level way leads too near to a wall: thrown back from there, the camera would shake when the
/// player turns it.
static Vec3 before_wall(const Vec3& place) {
    const Vec3& position = camera_position->xyz();
    Vec3 ahead{place.x - position.x, 0, place.z - position.z};
    const f32 way = static_cast<f32>(normalise(ahead));
    Vec3 end = position + ahead * (way + *camera_radius);
    camera_sight_shorten(position, end);
    const f32 room = std::clamp(static_cast<f32>(distance(position, end)) - *camera_radius, 0.0f, way);
    return {position.x + ahead.x * room, place.y, position.z + ahead.z * room};
}

void camera_goals_show_front() {
    if (!shows_front()) {
        return;
    }
    const Vec3& position = camera_position->xyz();
    const Vec3 next = before_wall(place_towards_front());
    // Held by a wall it still goes up with him. Standing still, it would lose him.
    if (move_freely(next) || move_freely({position.x, next.y, position.z})) {
        *chase_is_plain = false;
    }
}

GUEST_FUNCTION(sub_00015C60, camera_goals_pull_behind);
void camera_goals_pull_behind() {
    constexpr f32 behind = 350;
    if (follow_camera_hero_state() != HeroState::flying ||
        !(hero_controller_get()->flight.flags & FlightRecord::flies_freely)) {
        return;
    }
    *camera_goal_is_set = true;
    const Mat4& target = scene_frame_world((*camera_target)->frame);
    follow_camera_pull(target.translation() - target.axis(2) * behind, goal_weight);
    camera_trail_follow_height();
    *chase_is_plain = false;
}

GUEST_FUNCTION(sub_00015D10, camera_goals_pull_scripted);
void camera_goals_pull_scripted(bool push_out) {
    constexpr Number least_jump{0x1FABCC, 400};
    constexpr f32 weight = 0.5f;
    constexpr int most_passes = 10;
    if (!*camera_goal_object || !(*camera_goal_object)->frame) {
        return;
    }
    // The hero stands between the camera and the object that it shows.
    const Vec3& anchor = camera_anchor->xyz();
    Vec3 goal = anchor + normalised(anchor - scene_frame_world((*camera_goal_object)->frame).translation()) *
                             *camera_goal_distance;
    goal.y -= *camera_goal_drop != 0 ? *camera_goal_drop : (*hero_actor)->half_extents.y * 0.5f;

    bool has_moved = true;
    for (int pass = 0; pass < most_passes && has_moved; ++pass) {
        has_moved = push_out;
        if (push_out) {
            camera_push_out_run();
            *obstruction_moved_camera = true;
        }
        Vec3 hit;
        if (camera_sight_shorten_by_models(anchor, goal, hit, nullptr) &&
            distance(camera_position->xyz(), goal) > least_jump) {
            camera_position->xyz() = goal;
            has_moved = true;
        }
    }
    follow_camera_pull(goal, weight);
}

/// From the hero to the side on which the camera stands, at one height. Above him, only the view still tells it.
static Vec3 way_to_camera() {
    constexpr f64 least = 30;
    Vec3 way{camera_position->x - camera_anchor->x, 0, camera_position->z - camera_anchor->z};
    return normalise(way) < least ? cross(Vec3{0, 1, 0}, scene_frame_world(*view_camera).axis(0)) : way;
}

bool camera_goals_has_no_room(const Mat4& turn) {
    constexpr f32 room_behind = 120;
    const Vec3& anchor = camera_anchor->xyz();
    Vec3 behind = anchor + rotate(way_to_camera(), turn) * room_behind;
    return camera_sight_shorten(anchor, behind);
}

GUEST_FUNCTION(sub_00016CA0, camera_goals_pull_above);
void camera_goals_pull_above() {
    constexpr f32 core_reach = 200, above = 100, aside = 5;
    *space_behind_is_blocked = camera_goals_has_no_room();
    if (*space_behind_is_blocked && !camera_push_out_touches_named(camera_position->xyz(), core_reach)) {
        // It stays on its side of the hero when he turns, so that it knows where it needs room again. Always a little
        // before him, it would tip over and go on showing his face.
        const ActorRecord& target = **camera_target;
        const Mat4& world = scene_frame_world(target.frame);
        const Vec3 side = way_to_camera();
        Vec3 goal = world.translation() + world.axis(1) * above + side * aside;
        goal.y += 2 * target.volume.half_extents.y;
        follow_camera_pull(goal, goal_weight);
        // He comes faster than it goes. Once he had passed below it, the view would turn round, and his way with it.
        const Vec3 next = camera_position->xyz() + camera_displacement->xyz();
        camera_displacement->xyz() += side * static_cast<f32>(std::max(dot(goal - next, side), 0.0));
    }
}

/// Whether the camera is on its way to another place than behind or above the hero. A chase or rise that also ran would
/// shake it between the two.
static bool goes_elsewhere() {
    const bool shows_object = *camera_goal_is_active && *camera_goal_object && (*camera_goal_object)->frame;
    return !*chase_is_plain || shows_object;
}

/// From straight above the hero, where a script had put it, the camera would find no way back, and its view no
/// direction: the picture would be black. It sets out to the lower edge of the picture, so that nothing turns round.
static void leave_place_above() {
    constexpr f32 least = 0.1f, first_step = 1;
    if (std::hypot(camera_position->x - camera_anchor->x, camera_position->z - camera_anchor->z) < least) {
        camera_position->xyz() += way_to_camera() * first_step;
    }
}

/// The camera stands still for as long as the game asks for it. Scripts that hold a side of the hero end it, too.
static bool is_frozen() {
    if (*follow_camera_is_frozen) {
        *camera_freeze = 1;
        *camera_freeze_is_latched = true;
    } else if (*camera_freeze_is_latched) {
        *camera_freeze = 0;
        *camera_freeze_is_latched = false;
    }
    return *camera_freeze != 0;
}

GUEST_FUNCTION(sub_000170C0, camera_goals_update);
void camera_goals_update(Vec3& point) {
    if (is_frozen()) {
        const Vec3& move = camera_displacement->xyz();
        camera_anchor->xyz() += move;
        point -= move;
        *camera_pending_move = {};
        return;
    }
    if (*camera_goal_is_set && !*scripted_point_in_use && !shows_front()) {
        if (goes_elsewhere()) {
            *space_behind_is_blocked = false;  // or the hero could not walk towards the camera as long as that lasts
            camera_trail_keep_height();        // or he would hide what lies before him
        } else if (*camera_may_rise) {
            camera_goals_pull_above();
        } else {
            leave_place_above();
            camera_trail_chase();
        }
    }
    *chase_is_plain = true;
}

}  // namespace title
