// Moves an object one frame along a fitted curve with its speed and heading.
#pragma once

#include "guest/guest.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/records.h"

namespace title {

/// Fitted curve along which an object moves.
struct CurveFollower : TurnAndRunSegment {
    u8 unknown_76[44];
    u8 is_fitted;   // only 1 lets it be followed
    f32 parameter;  // 0 to 1 along the curve
    f32 turn_radius;
    f32 speed;         // units in a second
    f32 speed_factor;  // 0 to 1; lower in turns
    f32 overshoot;     // distance by which the last step went past the end
};
static_assert(sizeof(CurveFollower) == 144);

/// Fits a curve from start to end, unless told to keep the old fit, and resets its speed and parameter.
void curve_follower_start(CurveFollower& curve, const Vec3& start, const Vec3& end, f32 speed, f32 start_speed,
                          f32 turn_radius, Vec3& direction, u32 no_fit);

/// Starts a curve to the level object whose box holds the start point; false when there is none.
bool curve_follower_start_from_box(Ptr<ActorRecord> object, CurveFollower& curve, const Vec3& start, Vec3& direction,
                                   f32 speed, f32 start_speed, f32 turn_radius, u32 no_fit);

/// Moves a point to a fitting place on its walk grid, where it does not lie on one.
inline constexpr Original<void(Ptr<NavGrid> grid, Vec3& point)> nav_grid_settle_point{0x000A3D80};

/// Starts a curve to the walkable grid cell nearest to the start point; false when there is none.
bool curve_follower_start_to_grid(Ptr<NavGrid> grid, CurveFollower& curve, const Vec3& start, Vec3& direction,
                                  f32 speed, f32 start_speed, f32 turn_radius, u32 no_fit);

/// Starts a curve to the reachable cell of the walker's window nearest to the start point; false when there is none.
bool curve_follower_start_to_window(Ptr<WalkerRecord> walker, CurveFollower& curve, const Vec3& start, Vec3& direction,
                                    f32 speed, f32 start_speed, f32 turn_radius, u32 no_fit);

/// Moves a point one frame along its fitted curve, turns the heading with it and answers true at the curve's end.
bool curve_follower_step(CurveFollower& curve, Vec3& position, f32& heading);

}  // namespace title
