// Works out a turn followed by a straight run, for everything that cannot turn on the spot.
#include "title/navigation/turn_and_run_segment.h"

#include <algorithm>
#include <limits>

#include "title/maths/angles.h"
#include "title/maths/planar_maths.h"
#include "title/maths/scalar_math.h"

namespace title {

/// The place at an angle of the turn, and the direction in which it lies for a growing angle.
static void evaluate_turn(const TurnAndRunSegment& segment, f32 angle, Vec2& place, Vec2& direction) {
    // Angle 0 lies on turn_axis and a quarter turn on turn_side. Both must be unit vectors at
    // right angles, or the place leaves the circle.
    f32 sine, cosine;
    math_sine_cosine(angle, sine, cosine);
    const Vec2 &axis = segment.turn_axis, &side = segment.turn_side;
    place = (side * sine + axis * cosine) * segment.radius + segment.centre;
    direction = side * cosine - axis * sine;
}

/// Adds the run to a segment whose turn is known.
static void add_run(TurnAndRunSegment& segment) {
    // The run leaves the circle along its tangent, so the direction at the end angle holds for the
    // whole run.
    evaluate_turn(segment, segment.end_angle, segment.run_start, segment.run_direction);
    const f32 turn = std::fabs(segment.end_angle - segment.start_angle) * segment.radius;
    segment.length = turn + static_cast<f32>(distance(segment.end, segment.run_start));
    // The share of the turn in the length lets the parameter grow evenly with the distance: a turn
    // of 3 and a run of 9 give 0.25.
    segment.run_parameter = segment.length > 0 ? turn / segment.length : 0;
}

// Angles count from the line between centre and end, and the turn goes from start_angle to
// end_angle. The request is changed too: the caller finds the lowered radius there, and the points
// if they were moved.
GUEST_FUNCTION(sub_000B8860, turn_and_run_segment_build_fitted);
void turn_and_run_segment_build_fitted(TurnAndRunSegment& segment, TurnAndRunRequest& request) {
    constexpr Number least_distance_squared{0x1FABC8, 0.01}, nudge{0x1FAC38, 0.1}, shrinking{0x1FB5F0, 0.75};
    constexpr int most_tries = 500;  // even the largest radius is small by then
    auto& [start, end, radius, direction] = request;
    radius = std::min(radius, std::numeric_limits<f32>::max());  // an infinite one would never shrink
    // Ends once the points are more than two radii apart, so the end lies outside any circle of
    // that radius through the start and a tangent to it exists. A distance of 10 lowers a radius
    // of 8 to 6 and then to 4.5.
    for (int i = 0; i < most_tries && distance_squared(start, end) <= radius * radius * 4; ++i) {
        // Points that nearly coincide give no usable direction. One nudge is enough, as it leaves
        // them over 0.1 apart on both axes.
        if (distance_squared(start, end) < least_distance_squared) {
            start += Vec2{nudge, nudge};
            end -= Vec2{nudge, nudge};
        }
        radius *= shrinking;
    }

    const bool is_left = turn_and_run_segment_angle(normalised(start - end), direction) >= half_turn;
    const Vec2 centre = start - planar_quarter_turned(direction, is_left) * radius;
    Vec2 axis = end - centre;
    const f32 reach = static_cast<f32>(normalise(axis));
    const Vec2 to_start = normalised(start - centre);
    const f64 start_angle =
        is_left ? turn_and_run_segment_angle(axis, to_start) : turn_and_run_segment_angle(to_start, axis);
    // The tangent point, the centre and the end form a right triangle, so the cosine of the end
    // angle is radius / reach: 5 / 10 gives 60 degrees. The fields left out are filled by add_run.
    segment = {.end = end,
               .radius = radius,
               .turn_axis = axis,
               .turn_side = planar_quarter_turned(axis, is_left),
               .start_angle = static_cast<f32>(start_angle),
               .end_angle = static_cast<f32>(math_arccosine(radius / reach)),
               .centre = centre,
               .start = start};
    add_run(segment);
}

// Keeps the radius as requested. Angle 0 is at the start of the way, so start_angle stays 0, and
// turn_side points against the direction because the body backs through the turn.
GUEST_FUNCTION(sub_000B8450, turn_and_run_segment_build_fixed);
void turn_and_run_segment_build_fixed(TurnAndRunSegment& segment, const TurnAndRunRequest& request) {
    const auto& [start, end, radius, direction] = request;
    Vec2 back = start - end;
    planar_normalise(back);
    const bool is_right = turn_and_run_segment_angle(back, direction) < half_turn;
    const Vec2 axis = planar_quarter_turned(direction, is_right), centre = start - axis * radius;
    Vec2 to_run = end - centre;
    const f32 reach = static_cast<f32>(planar_length(to_run));
    planar_normalise(to_run);
    // An end within the circle has no tangent. The angle is then 0, and the run begins at the
    // point of the circle on the line from the centre through the end.
    const f32 angle = static_cast<f32>(math_arccosine(reach > radius ? radius / reach : 1));
    planar_rotate(to_run, is_right ? -angle : angle);
    const f64 end_angle =
        is_right ? turn_and_run_segment_angle(axis, to_run) : turn_and_run_segment_angle(to_run, axis);
    segment = {.end = end,
               .radius = radius,
               .turn_axis = axis,
               .turn_side = direction * -1,
               .end_angle = static_cast<f32>(end_angle),
               .centre = centre,
               .start = start};
    add_run(segment);
}

GUEST_FUNCTION(sub_000B8C60, turn_and_run_segment_evaluate);
void turn_and_run_segment_evaluate(TurnAndRunSegment& segment, f32 t, PoseFrame& out) {
    const f32 turn_end = segment.run_parameter;
    Vec2 direction = segment.run_direction;
    // Taking the run at equality keeps a segment without a turn from dividing by 0 below. One
    // without a run has turn_end 1 and gives the end itself.
    if (t >= turn_end) {
        out.position =
            turn_end < 1 ? interpolate(segment.run_start, segment.end, (t - turn_end) / (1 - turn_end)) : segment.end;
    } else {
        const f32 angle = (segment.end_angle - segment.start_angle) * (t / turn_end) + segment.start_angle;
        evaluate_turn(segment, angle, out.position, direction);
    }
    // Both builders leave the direction of growing angle pointing away from the end, so the body
    // looks the opposite way.
    out.direction = direction * -1;
    out.side = planar_quarter_turned(direction, false);
}

GUEST_FUNCTION(sub_000B8370, turn_and_run_segment_angle);
f64 turn_and_run_segment_angle(const Vec2& to, const Vec2& from) {
    constexpr Number whole_turn{0x2043DC, 6.2831855};
    constexpr f32 rounding = 0.001f;  // radians; a turn this small to the other side is none, not a full one
    // Rounding can take the product of two unit vectors just past 1, where the arccosine is not
    // defined.
    const f32 angle = static_cast<f32>(math_arccosine(std::clamp(static_cast<f32>(dot(to, from)), -1.0f, 1.0f)));
    // The arccosine cannot tell the two sides apart, the sign of the cross product can: from (1,
    // 0) to (0, -1) it gives a quarter turn, which becomes three quarters.
    const bool is_clockwise = f64{from.x} * to.y < f64{from.y} * to.x;
    return is_clockwise && angle > rounding ? whole_turn - angle : angle;
}

}  // namespace title
