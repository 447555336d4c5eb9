// Works out a turn followed by a straight run, for everything that cannot turn on the spot.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Place and direction on a planned way.
struct PoseFrame {
    Vec2 side;  // x and z, a quarter turn from direction
    u8 unknown_8[4];
    Vec2 direction;  // x and z in which the body looks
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

/// Returns the counter-clockwise angle, from 0 to a full turn, that leads from the second unit vector to the first.
f64 turn_and_run_segment_angle(const Vec2& to, const Vec2& from);

/// Builds a way that backs along an arc until the body faces the target, and then runs there.
void turn_and_run_segment_build_fixed(TurnAndRunSegment& segment, const TurnAndRunRequest& request);

/// Builds an arc and a straight run to the target and lowers the radius in the request until the target can be reached.
void turn_and_run_segment_build_fitted(TurnAndRunSegment& segment, TurnAndRunRequest& request);

/// Gives the place and the direction at a parameter from 0 to 1 of the segment.
void turn_and_run_segment_evaluate(TurnAndRunSegment& segment, f32 t, PoseFrame& out);

}  // namespace title
