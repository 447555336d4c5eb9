// Works out a turn followed by a straight run, for everything that cannot turn on the spot.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Place and direction on a planned way.
struct PoseFrame {
    Vec2 side;  // x and z, a quarter turn from direction
    u8 unknown_8[4];
    Vec2 direction;  // x and z; of travel on a TurningCircleRoute, against it on a TurnAndRunSegment
    u8 unknown_20[4];
    Vec2 position;  // x and z
    u8 unknown_32[4];
};
static_assert(sizeof(PoseFrame) == 36);

/// Start, end and direction from which such a segment is made.
struct TurnAndRunRequest {
    Vec2 start;       // x and z
    Vec2 end;         // x and z
    f32 turn_radius;  // lowered when the end is too near
    Vec2 direction;   // unit vector at the start
};
static_assert(sizeof(TurnAndRunRequest) == 28);

/// Turn followed by a straight run.
struct TurnAndRunSegment {
    Vec2 end;        // x and z
    f32 radius;      // of the turn
    Vec2 turn_axis;  // unit vector from the centre at angle 0
    Vec2 turn_side;  // unit vector from the centre a quarter turn on, in the sense of the turn
    f32 length;      // turn and run
    f32 start_angle;
    f32 end_angle;
    Vec2 centre;  // of the turn
    Vec2 run_start;
    Vec2 run_direction;
    f32 run_parameter;  // at which the turn ends and the run begins, 0 to 1
    Vec2 start;
};
static_assert(sizeof(TurnAndRunSegment) == 76);

inline constexpr Ptr<const f32> least_hit{0x2072DC};  // cosine of how far a turned direction may miss its target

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
