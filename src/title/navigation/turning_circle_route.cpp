// Plans a smooth way from one place and heading to another: a turn, a line and a turn.
#include "title/navigation/turning_circle_route.h"

#include <algorithm>
#include <limits>

#include "title/maths/angles.h"
#include "title/maths/planar_maths.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/turn_and_run_segment.h"

namespace title {

/// The angle turned on the way from one unit vector to another, in the sense of the turn.
static f32 turned_angle(const Vec2& from, const Vec2& to, bool clockwise) {
    // A clockwise angle is the counter-clockwise one with the ends swapped: from (1, 0) to (0, 1)
    // it is a quarter turn counter-clockwise and three quarters clockwise.
    return static_cast<f32>(clockwise ? turn_and_run_segment_angle(from, to) : turn_and_run_segment_angle(to, from));
}

// The flag has to be cleared first, because turning_circle_route_choose begins with whatever it
// finds there. Left set, it would skip the strict pass.
GUEST_FUNCTION(sub_000B9930, turning_circle_route_plan);
void turning_circle_route_plan(TurningCircleRoute& route, TurningCircleRequest& request) {
    route.is_relaxed = false;
    turning_circle_route_choose(route, request);
}

// Tries the circles on either side of both places and takes the first pair that fits, with a blend
// when none does. The radius in the request is lowered on the way.
GUEST_FUNCTION(sub_000B9670, turning_circle_route_choose);
void turning_circle_route_choose(TurningCircleRoute& route, TurningCircleRequest& request) {
    constexpr f32 least_distance = 5;  // for turns
    constexpr Number shrinking{0x1FB5F0, 0.75};
    auto& [start, end, start_direction, end_direction, radius] = request;
    const f64 way = distance(start, end);
    radius = std::min(radius, std::numeric_limits<f32>::max());  // an infinite one would never shrink
    // Each centre is one radius from its place, so four radii between the places keep the centres
    // at least two apart and the circles from overlapping. A distance of 20 lowers a radius of 8
    // to 6 and then to 4.5.
    for (; way == 0 || way < 4 * radius; radius *= shrinking) {
        // Tested only when the radius is too large for the distance: places 4 apart still get
        // turns with a radius of 1.
        if (way < least_distance) {
            turning_circle_route_build_blend(route, request);
            return;
        }
    }

    struct Pair {
        Vec2 first, end;
        f64 distance;
    } pairs[4];
    // The four values of i go through both sides of the start with both sides of the end.
    for (u32 i = 0; i < 4; ++i) {
        const Vec2 first_centre = start + planar_quarter_turned(start_direction, i < 2) * radius;
        const Vec2 end_centre = end + planar_quarter_turned(end_direction, i % 2 == 0) * radius;
        pairs[i] = {first_centre, end_centre, distance(first_centre, end_centre)};
    }
    // Near centres come first. Pairs equally far apart keep the order in which they were made, so
    // the choice does not vary.
    std::ranges::stable_sort(pairs, {}, &Pair::distance);

    route.is_blend = false;
    route.radius = radius;
    // Makes two passes at most: the exchange sets the flag after the strict pass and ends the loop
    // after the relaxed one.
    do {
        for (const Pair& pair : pairs) {
            route.first_centre = pair.first;
            route.end_centre = pair.end;
            if (turning_circle_route_build_turns(route, request)) {
                return;
            }
        }
    } while (!std::exchange(route.is_relaxed, true));
    turning_circle_route_build_line(route, request);
}

// Needs the radius, both centres and is_relaxed set in the route. When it returns false,
// centre_axis and centre_side have been overwritten already, but the turns and the line have not.
GUEST_FUNCTION(sub_000B8DC0, turning_circle_route_build_turns);
bool turning_circle_route_build_turns(TurningCircleRoute& route, const TurningCircleRequest& request) {
    const auto& [start, end, start_direction, end_direction, _] = request;
    const f32 radius = route.radius;
    const auto crosses = [](const Vec2& a, const Vec2& b) { return f64{a.x} * b.y - f64{a.y} * b.x > 0; };

    Vec2 axis = route.end_centre - route.first_centre;
    const f32 apart = static_cast<f32>(normalise(axis));
    const Vec2 side = planar_quarter_turned(axis, true);
    const Vec2 to_start = normalised(start - route.first_centre), to_end = normalised(end - route.end_centre);
    // The sense follows from where the place lies on its circle: heading (1, 0) at the top of the
    // circle, with to_start (0, 1), is clockwise.
    const bool first_clockwise = crosses(start_direction, to_start), end_clockwise = crosses(end_direction, to_end);
    route.centre_axis = axis;
    route.centre_side = side;

    // The line touches both circles on the same side, or crosses from one side to the other.
    Vec2 to_line = first_clockwise ? side * -1 : side;
    Vec2 from_line = to_line;
    // A crossing line passes midway between the centres, so half their distance is the long side
    // of the triangle: radius 5 and centres 20 apart give 60 degrees. It touches the second circle
    // on the opposite side.
    if (first_clockwise != end_clockwise) {
        const f32 angle = static_cast<f32>(math_arccosine(std::min(radius / (0.5f * apart), 1.0f)));
        to_line = axis * static_cast<f32>(math_cosine(angle)) + to_line * static_cast<f32>(math_sine(angle));
        from_line = to_line * -1;
    }

    constexpr Number longest_first_turn{0x2072E0, 4.712389};
    const f32 first_angle = turned_angle(to_start, to_line, first_clockwise);
    // The strict pass allows half a turn, the relaxed one anything under three quarters.
    if (first_angle > half_turn && !(route.is_relaxed && first_angle < longest_first_turn)) {
        return false;
    }
    const f32 end_angle = turned_angle(from_line, to_end, end_clockwise);
    const bool is_half_turn_allowed = first_clockwise || end_clockwise;
    // In the strict pass an end turn of exactly half a turn is refused only when both turns are
    // counter-clockwise. The relaxed pass takes any end turn.
    if ((end_angle > half_turn || (end_angle == half_turn && !is_half_turn_allowed)) && !route.is_relaxed) {
        return false;
    }

    // Each turn counts its angle from where it begins: the first from the start, the end turn from
    // the point where the line arrives.
    route.first_turn_axis = to_start;
    route.first_turn_side = planar_quarter_turned(to_start, first_clockwise);
    route.first_turn_angle = first_angle;
    route.end_turn_axis = from_line;
    route.end_turn_side = planar_quarter_turned(from_line, end_clockwise);
    route.end_turn_angle = end_angle;
    route.line_start = route.first_centre + to_line * radius;
    route.line_end = route.end_centre + from_line * radius;

    Vec2 line = route.line_end - route.line_start;
    const f32 line_length = static_cast<f32>(normalise(line)), first_length = first_angle * radius;
    route.line_direction = line;
    // Lengths become shares of the whole, so the parameter grows evenly with the distance. Parts
    // of 5, 10 and 5 put the line between 0.25 and 0.75.
    route.length = first_length + (end_angle * radius + line_length);
    route.line_parameter = first_length / route.length;
    route.end_turn_parameter = line_length / route.length + route.line_parameter;
    return true;
}

// Used where no turns are built: the place goes straight while the heading turns by itself. Some
// fields change their meaning, so is_blend must be checked before they are read.
GUEST_FUNCTION(sub_000B9500, turning_circle_route_build_blend);
void turning_circle_route_build_blend(TurningCircleRoute& route, const TurningCircleRequest& request) {
    constexpr Number unused_length{0x1FABB8, 100};
    const Vec2 axis{1, 0};
    const f32 start_heading = static_cast<f32>(turn_and_run_segment_angle(request.start_direction, axis));
    const f32 end_heading = static_cast<f32>(turn_and_run_segment_angle(request.end_direction, axis));
    route.is_blend = true;
    route.centre_axis = axis;
    route.radius = request.turn_radius;
    route.line_start = request.start;
    route.line_end = request.end;
    route.line_direction = request.start_direction;
    route.length = unused_length;
    // In a blend this is the change of heading in radians, not a share of the length.
    route.line_parameter = static_cast<f32>(planar_angle_difference(start_heading, end_heading));
    route.first_turn_angle = start_heading;
    route.end_turn_angle = end_heading;
}

// The blend has to come first, as it sets the length that is raised here: places 250 apart give
// 250, places 40 apart keep 100.
void turning_circle_route_build_line(TurningCircleRoute& route, const TurningCircleRequest& request) {
    turning_circle_route_build_blend(route, request);
    route.length = std::max(route.length, static_cast<f32>(distance(request.start, request.end)));
}

// Unlike in a TurnAndRunSegment, the angles grow along the way, so the direction needs no
// reversal.
GUEST_FUNCTION(sub_000B9950, turning_circle_route_evaluate);
void turning_circle_route_evaluate(TurningCircleRoute& route, f32 t, PoseFrame& out) {
    const auto evaluate_turn = [&](const Vec2& centre, const Vec2& axis, const Vec2& side, f32 angle) {
        const f32 sine = static_cast<f32>(math_sine(angle)), cosine = static_cast<f32>(math_cosine(angle));
        out.position = centre + (side * sine + axis * cosine) * route.radius;
        out.direction = side * cosine - axis * sine;
    };
    const f32 line_begin = route.line_parameter, line_end = route.end_turn_parameter;
    // Comes before the comparisons with t, since line_parameter is an angle in a blend.
    if (route.is_blend) {
        turning_circle_route_evaluate_blend(route, t, out);
    } else if (t < line_begin) {
        evaluate_turn(route.first_centre, route.first_turn_axis, route.first_turn_side,
                      route.first_turn_angle / line_begin * t);
    } else if (t < line_end) {
        out.position = interpolate(route.line_start, route.line_end, (t - line_begin) / (line_end - line_begin));
        out.direction = route.line_direction;
    } else {
        // The share of the end turn already done: with line_end 0.75, a t of 0.875 gives 0.5. A t
        // above 1 stays at the end, and a route without an end turn avoids 0 / 0.
        const f32 share = line_end == 1 ? 1 : 1 - (1 - std::min(t, 1.0f)) / (1 - line_end);
        evaluate_turn(route.end_centre, route.end_turn_axis, route.end_turn_side, share * route.end_turn_angle);
    }
    out.side = planar_quarter_turned(out.direction, true);
}

// centre_axis is the axis from which the headings were measured, so turning it by an angle gives
// that heading back. A start heading of 1 and a change of 0.5 give 1.25 at half way.
GUEST_FUNCTION(sub_000B95E0, turning_circle_route_evaluate_blend);
void turning_circle_route_evaluate_blend(TurningCircleRoute& route, f32 t, PoseFrame& out) {
    const f32 share = std::min(t, 1.0f);
    out.position = interpolate(route.line_start, route.line_end, share);
    out.direction = route.centre_axis;
    planar_rotate(out.direction, route.line_parameter * share + route.first_turn_angle);
}

}  // namespace title
