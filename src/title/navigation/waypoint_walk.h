// Walks a creature from waypoint to waypoint along curves at an even speed.
#pragma once

#include "guest/guest.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/records.h"

namespace title {

/// Progress of a walk along waypoints.
struct WaypointCursor {
    Ptr<CurvePath> path;
    TurnAndRunSegment segment;  // way to the next point
    s32 point_index;            // point behind the one it walks to; -1: the walk has ended
    s32 last_index;             // the walk ends behind this point
    f32 turn_radius;
    f32 parameter;  // 0 to 1 along the segment; -1: the next one is due
    f32 speed;      // units in a second
    f32 height;     // interpolated between the points
};
static_assert(sizeof(WaypointCursor) == 104);

/// Moves a point one frame along its list of waypoints; true when the walk has ended.
bool waypoint_walk_step(Ptr<WaypointCursor> cursor, Vec3& position, f32& heading);

/// Starts a walk at the waypoint nearest to a point.
void waypoint_walk_start(Ptr<WaypointCursor> cursor, Ptr<CurvePath> list, f32 turn_radius, s32 last, f32 speed,
                         const Vec3& point);

}  // namespace title
