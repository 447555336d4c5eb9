// Holds a walker's speed, turning circle and final heading and tests points and curves against the walk grid.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the walker moving with these settings and with its final heading set from the path end towards a target.
void walker_motion_set_target(Ptr<WalkerRecord> walker, f32 speed, f32 frame_time, f32 turn_radius, f32 time_limit,
                              const Vec3& target);

/// Starts the walker moving with these settings and with a given final heading, or none when null.
void walker_motion_set_heading(Ptr<WalkerRecord> walker, f32 speed, f32 frame_time, f32 turn_radius, f32 time_limit,
                               const Vec2* heading);

/// Marks the walker's movement as finished and returns the walker.
Ptr<WalkerRecord> walker_motion_finish(Ptr<WalkerRecord> walker);

/// Tells whether a whole turn-and-run segment (curve of the first kind) lies on walkable cells.
bool walker_motion_segment_is_walkable(Ptr<NavGrid> grid, TurnAndRunSegment& segment);

/// Tells whether a whole turning-circle route (curve of the second kind) lies on walkable cells.
bool walker_motion_route_is_walkable(Ptr<NavGrid> grid, TurningCircleRoute& route);

/// Tells whether a point lies on a reachable window cell; with apply set, a standing walker first takes the point.
bool walker_motion_test_position(Ptr<WalkerRecord> walker, const Vec3& position, bool apply = false);

/// Tells whether the hero stands inside the grid.
bool walker_motion_hero_is_in_grid(Ptr<NavGrid> grid);

}  // namespace title
