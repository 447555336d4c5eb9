// Works out a turn followed by a straight run, for everything that cannot turn on the spot.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the counter-clockwise angle, from 0 to a full turn, that leads from the second unit vector to the first.
inline constexpr Original<f64(const Vec2& to, const Vec2& from)> turn_and_run_segment_angle{0x000B8370};

/// Builds an arc and a straight run to the target with exactly the radius asked for.
inline constexpr Original<void(Ptr<TurnAndRunSegment> segment, const TurnAndRunRequest& request)>
    turn_and_run_segment_build_fixed{0x000B8450};

/// Builds an arc and a straight run to the target and lowers the radius in the request until the target can be reached.
inline constexpr Original<void(Ptr<TurnAndRunSegment> segment, TurnAndRunRequest& request)>
    turn_and_run_segment_build_fitted{0x000B8860};

/// Gives the place and the direction at a parameter from 0 to 1 of the segment.
inline constexpr Original<void(Ptr<TurnAndRunSegment> segment, f32 t, PoseFrame& out)> turn_and_run_segment_evaluate{
    0x000B8C60};

}  // namespace title
