// Walks a creature from waypoint to waypoint along curves at an even speed.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves a point one frame along its list of waypoints; true when the walk has ended.
inline constexpr Original<bool(Ptr<WaypointCursor> cursor, Vec3& position, f32& heading)> waypoint_walk_step{
    0x000A2770};

/// Starts a walk at the waypoint nearest to a point.
inline constexpr Original<void(Ptr<WaypointCursor> cursor, Ptr<CurvePath> list, f32 turn_radius, s32 last, f32 speed,
                               const Vec3& point)>
    waypoint_walk_start{0x000A2DB0};

}  // namespace title
