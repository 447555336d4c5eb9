// Walks from waypoint to waypoint, with a turn at each.
#include "title/navigation/waypoint_walk.h"

#include <limits>

#include "title/actors/actor_transform.h"
#include "title/maths/curve_path.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/system/game_state.h"

namespace title {

// Moves a point over the x and z plane along one curved piece per waypoint. Starting picks the
// first target and marks a piece as due; each step plans a piece if one is due, advances along it
// and writes back position and heading. The height goes into the cursor only, and the position's y
// stays as it was.
constexpr f32 next_is_due = -1;  // in WaypointCursor::parameter

GUEST_FUNCTION(sub_000A2DB0, waypoint_walk_start);
void waypoint_walk_start(Ptr<WaypointCursor> cursor, Ptr<CurvePath> list, f32 turn_radius, s32 last, f32 speed,
                         const Vec3& point) {
    cursor->path = list;
    cursor->last_index = last;
    cursor->turn_radius = turn_radius;
    cursor->parameter = next_is_due;
    cursor->speed = speed;

    // A walker that stands on a waypoint sets off to another one.
    f64 least = std::numeric_limits<f64>::infinity();
    cursor->point_index = 0;
    for (u32 i = 0; i < list->point_count; ++i) {
        // Only an exact distance of zero is skipped. Among equally near points the first wins, and
        // if no point qualifies the index stays 0.
        const f64 apart = distance_squared(list->points[i].xyz(), point);
        if (apart != 0 && apart < least) {
            least = apart;
            cursor->point_index = static_cast<s32>(i);
        }
    }
}

/// Plans the way to the next waypoint; false when there is none.
static bool turn_to_next(WaypointCursor& cursor, const Vec3& position, f32 heading) {
    // The index already stands one past the last target. With five points and a last index of 4,
    // it is 5 here and the walk ends, so this test must come before the wrap to 0.
    if (cursor.point_index == cursor.last_index + 1) {
        cursor.point_index = -1;
        return false;
    }
    if (cursor.point_index == static_cast<s32>(cursor.path->point_count)) {
        cursor.point_index = 0;
    }
    const Vec2 ahead = actor_direction_from_heading(heading);
    const Vec4& end = cursor.path->points[cursor.point_index];
    TurnAndRunRequest request{{position.x, position.z}, {end.x, end.z}, cursor.turn_radius, ahead};
    turn_and_run_segment_build_fitted(cursor.segment, request);
    ++cursor.point_index;
    cursor.parameter = 0;
    return true;
}

GUEST_FUNCTION(sub_000A2770, waypoint_walk_step);
bool waypoint_walk_step(Ptr<WaypointCursor> cursor, Vec3& position, f32& heading) {
    const CurvePath& path = *cursor->path;
    if (path.point_count == 0 || cursor->point_index < 0) {
        return true;
    }
    if (cursor->parameter == next_is_due && !turn_to_next(*cursor, position, heading)) {
        return true;
    }
    f32& t = cursor->parameter;
    // Dividing by the length keeps the speed even over long and short pieces: speed 2, length 10
    // and a frame of 0.05 seconds add 0.01.
    t = static_cast<f32>(t + f64{cursor->speed} / cursor->segment.length * *frame_duration);
    PoseFrame pose{};
    turn_and_run_segment_evaluate(cursor->segment, t, pose);
    position.x = pose.position.x;
    // The segment is planar, so its y is the world's z.
    position.z = pose.position.y;
    heading = heading_of(pose.direction);
    // The pose has been taken already, so the next piece is planned from the position and heading
    // reached here.
    if (t > 1) {
        t = next_is_due;
    }

    const s32 next = cursor->point_index;
    const f32 from = path.points[next - 1].y;
    // The index can equal the point count after the last point, and the wrap keeps the read inside
    // the list.
    const f32 to = path.points[next == static_cast<s32>(path.point_count) ? 0 : next].y;
    // A negative t means that the piece has just ended, and it must not enter the interpolation.
    cursor->height = t < 0 ? to : from + (to - from) * t;
    return false;
}

}  // namespace title
