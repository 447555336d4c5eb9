// Holds a walker's speed, turning circle and final heading and tests points and curves against the walk grid.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the walker moving with these settings and with its final heading set from the path end towards a target.
inline constexpr Original<void(Ptr<WalkerRecord> walker, f32 speed, f32 frame_time, f32 turn_radius, f32 time_limit,
                               const Vec3& target)>
    walker_motion_set_target{0x000A1E00};

/// Starts the walker moving with these settings and with a given final heading, or none when null.
inline constexpr Original<void(Ptr<WalkerRecord> walker, f32 speed, f32 frame_time, f32 turn_radius, f32 time_limit,
                               const Vec2* heading)>
    walker_motion_set_heading{0x000A1F10};

/// Marks the walker's movement as finished and returns the walker.
inline constexpr Original<Ptr<WalkerRecord>(Ptr<WalkerRecord> walker)> walker_motion_finish{0x000A1FE0};

/// Tells whether a whole turn-and-run segment (curve of the first kind) lies on walkable cells.
inline constexpr Original<bool(Ptr<NavGrid> grid, Ptr<TurnAndRunSegment> segment)> walker_motion_segment_is_walkable{
    0x000A2000};

/// Tells whether a whole turning-circle route (curve of the second kind) lies on walkable cells.
inline constexpr Original<bool(Ptr<NavGrid> grid, Ptr<TurningCircleRoute> route)> walker_motion_route_is_walkable{
    0x000A20B0};

/// Tells whether a point lies on a reachable window cell; with apply set, a standing walker first takes the point.
inline constexpr Original<bool(Ptr<WalkerRecord> walker, const Vec3& position, bool apply)> walker_motion_test_position{
    0x000A2160};

/// Tells whether the hero stands inside the grid.
inline constexpr Original<bool(Ptr<NavGrid> grid)> walker_motion_hero_is_in_grid{0x000A2210};

}  // namespace title
