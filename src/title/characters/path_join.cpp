// Brings characters onto their path in a smooth curve, and tells when they have come to its end.
#include "title/characters/path_join.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/hero_awareness.h"
#include "title/maths/curve_path.h"
#include "title/navigation/point_curve_advance.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/navigation/turning_circle_route.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Leads a character from where it stands onto its path and then along it. path_join_start picks a
// path point, plans a route of turns to it and keeps both in the PathJoinData of the action.
// path_join_step then moves along that route each frame until it returns true, having put the
// character on the path at path_parameter. From there path_join_follow takes over, and
// path_join_is_at_end tells when to stop. The speed in the data is not set here, so the caller
// must fill it in before the first step.
constexpr s32 no_point = -1;

/// The nearest point behind `first` that is not too near, and from where the path does not lead back past the place.
s32 find_point(const CurvePath& path, s32 first, const Vec3& place, f64 least_distance) {
    const s32 count = static_cast<s32>(path.point_count);
    s32 found = no_point;
    f64 nearest = std::numeric_limits<f32>::max();
    for (s32 i = std::max(first, 0); i < count; ++i) {
        const Vec3& point = path.points[i].xyz();
        const f64 apart = distance(point, place);
        const auto leads_on = [&] {
            // The way to the point and the way on from it must differ by less than a right angle.
            // With the place at 0, a point at 5 and the next at 8 pass, but a point at -5 with the
            // next at -2 would lead back and fails. The last point has no successor and passes.
            return i == count - 1 || dot(normalised(path.points[i + 1].xyz() - point), normalised(point - place)) > 0;
        };
        if (apart < nearest && least_distance < apart && leads_on()) {
            nearest = apart;
            found = i;
        }
    }
    return found;
}

/// The same with ever lower demands.
s32 choose_point(const CurvePath& path, s32 first, const Vec3& place, f32 size) {
    constexpr int tries = 32;
    const s32 last = static_cast<s32>(path.point_count) - 1;
    // Starts at twice the size and halves with each try: for a size of 3 the limits are 6, 3, 1.5
    // and so on. If no try succeeds, the last point of the path is taken, even if it lies before
    // `first`.
    f64 least_distance = 2 * f64{size};
    for (int i = 0; i < tries; ++i, least_distance /= 2) {
        if (const s32 point = find_point(path, first, place, least_distance); point != no_point) {
            return point;
        }
    }
    return last;
}

}  // namespace

f32 path_join_start(Ptr<ActorRecord> character, ActionRecord& action, s8 start_point, f32 radius) {
    constexpr Number narrow_radius{0x1FBF9C, 20};
    // Leaves action and data untouched; the 0 tells the caller that no route was planned.
    if (!action.path || action.path->point_count == 0) {
        return 0;
    }
    auto& data = action.data<PathJoinData>();
    const Mat4& world = scene_frame_world(character->frame);
    // The parameter must be set before path_join_advance, which reads it to give the place and
    // direction of the chosen point.
    data.path_parameter =
        static_cast<f32>(choose_point(*action.path, start_point + 1, world.translation(), action.turn_radius));
    Vec3 end{}, along{};
    path_join_advance(action, 0, end, along);

    const Vec3& centre = character->volume.centre;
    const Vec3 ahead = normalised(Vec3{world.axis(2).x, 0, world.axis(2).z});
    action.position = transform({centre.x, 0, centre.z}, world);
    action.heading = heading_of(ahead);
    // `ahead` has no height, so only the horizontal position decides whether the point lies
    // behind.
    if (dot(end - action.position, ahead) < 0) {
        radius = narrow_radius;
    }
    TurningCircleRequest request{.start = {action.position.x, action.position.z},
                                 .end = {end.x, end.z},
                                 .start_direction = {ahead.x, ahead.z},
                                 .end_direction = {along.x, along.z},
                                 .turn_radius = radius};
    turning_circle_route_plan(data.route, request);
    data.route_parameter = 0;
    // A route with tighter turns than asked for is walked more slowly: a planned radius of 10
    // against 20 gives half the speed.
    data.route_speed_factor = radius > 0 ? data.route.radius / radius : 1;
    return radius;
}

/// How far along its present segment the path parameter is after a distance.
static f32 advance_by(Ptr<CurvePath> path, f32 parameter, f64 way) {
    const auto segment = static_cast<u32>(parameter);
    const f64 length = curve_path_measure(path, 5, segment, segment + 1);
    return length > 0 ? static_cast<f32>(parameter + way / length) : parameter;
}

bool path_join_step(ActionRecord& action) {
    auto& data = action.data<PathJoinData>();
    const f64 length = data.route.length;
    // The share of the route covered in this frame: 2 units on a route of 40 give 0.05. A route
    // without length is finished at once.
    const f64 step = length > 0 ? f64{data.route_speed_factor} * data.speed * *frame_duration / length : 1;
    data.route_parameter = static_cast<f32>(data.route_parameter + step);
    // With a step of 0.05 and the parameter now at 0.97, the next step would overshoot by 0.02.
    // The route ends already, and on a length of 40 the character is carried 0.8 units along the
    // path.
    const f64 left_over = data.route_parameter + step - 1;  // it looks a step ahead
    const bool is_over = left_over >= 0;
    if (is_over) {
        data.route_parameter = 1;
    }
    PoseFrame pose{};
    turning_circle_route_evaluate(data.route, data.route_parameter, pose);
    action.heading = heading_of(pose.direction);
    action.position.x = pose.position.x;
    // The route is flat, so its second coordinate is the z of the world; the height of the
    // character is left alone.
    action.position.z = pose.position.y;
    if (is_over && action.path) {
        // Must come before path_join_follow, which replaces the position on the route by the one
        // at this parameter.
        data.path_parameter = advance_by(action.path, data.path_parameter, left_over * length);
        path_join_follow(action, 0);
    }
    return is_over;
}

void path_join_advance(ActionRecord& action, f32 speed, Vec3& place, Vec3& direction) {
    constexpr s32 steps = 10;
    point_curve_advance(action.path, action.data<PathJoinData>().path_parameter, place, &direction, speed, steps);
    direction.y = 0;
    normalise(direction);
}

void path_join_follow(ActionRecord& action, f32 speed) {
    Vec3 place{}, direction{};
    path_join_advance(action, speed, place, direction);
    action.heading = heading_of(direction);
    action.position.x = place.x;
    action.position.z = place.z;
}

// The action must have a path with at least one point, as neither is tested here.
bool path_join_is_at_end(Ptr<ActorRecord> character, const ActionRecord& action) {
    constexpr Number same_level{0x1FAF34, 200}, reach_squared{0x1FAE78, 15};
    Vec3 apart =
        action.path->points[action.path->point_count - 1].xyz() - scene_frame_world(character->frame).translation();
    // A small difference in height is ignored; a larger one counts in full towards the distance.
    if (same_level > std::fabs(apart.y)) {
        apart.y = 0;
    }
    return length_squared(apart) < reach_squared;
}

bool path_join_meets_hero(Ptr<ActorRecord> character, const ActionRecord& action) {
    constexpr f32 reach = 18, radius = 40;
    // The place comes from the action, but the direction from the frame of the character, not from
    // action.heading.
    return hero_awareness_reach_test(character, action.position, scene_frame_world(character->frame).axis(2), reach,
                                     radius);
}

}  // namespace title
