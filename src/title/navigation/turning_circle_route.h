// Plans a smooth way from one place and heading to another: a turn, a line and a turn.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Both ends from which such a route is made.
struct TurningCircleRequest {
    Vec2 start;            // x and z
    Vec2 end;              // x and z
    Vec2 start_direction;  // unit vector
    Vec2 end_direction;    // unit vector
    f32 turn_radius;       // lowered when the points are too near
};
static_assert(sizeof(TurningCircleRequest) == 36);

/// Turn, line and turn from one place and heading to another.
struct TurningCircleRoute {
    /// A straight way with an even turn, for points that are too near; the other descriptions after "blend:" hold then.
    b8 is_blend;
    Vec2 centre_axis;   // unit vector from the first centre to the second; blend: axis from which headings count
    Vec2 centre_side;   // centre_axis turned to (z, -x)
    Vec2 first_centre;  // of the first turn
    Vec2 end_centre;    // of the second turn
    f32 radius;
    Vec2 line_start;         // blend: start of the route
    Vec2 line_end;           // blend: end of the route
    Vec2 line_direction;     // unit vector; blend: direction at the start
    f32 length;              // turns and line
    f32 line_parameter;      // at which the first turn ends and the line begins; blend: change of heading
    f32 end_turn_parameter;  // at which the line ends and the second turn begins
    b8 is_relaxed;           // longer turns are allowed
    Vec2 first_turn_axis;    // unit vector from first_centre to the start
    Vec2 first_turn_side;    // first_turn_axis turned by a quarter, in the sense of the turn
    Vec2 end_turn_axis;      // unit vector from end_centre to line_end
    Vec2 end_turn_side;      // end_turn_axis turned by a quarter, in the sense of the turn
    f32 first_turn_angle;    // radians turned; blend: heading at the start
    f32 end_turn_angle;      // radians turned; blend: heading at the end
};
static_assert(sizeof(TurningCircleRoute) == 120);

/// Builds the route over the pair of circles in the record; false when one of its arcs is too long.
bool turning_circle_route_build_turns(TurningCircleRoute& route, const TurningCircleRequest& request);

/// Builds a straight route with a blended heading for two places that lie close together.
void turning_circle_route_build_blend(TurningCircleRoute& route, const TurningCircleRequest& request);

/// Does the same for places that may lie far apart, where nobody can turn: whoever takes the route runs no faster.
void turning_circle_route_build_line(TurningCircleRoute& route, const TurningCircleRequest& request);

/// Gives the place and the heading on a straight blended route, without the side vector.
void turning_circle_route_evaluate_blend(TurningCircleRoute& route, f32 t, PoseFrame& out);

/// Lowers the radius as needed and tries the four pairs of turning circles, the nearest pair first.
void turning_circle_route_choose(TurningCircleRoute& route, TurningCircleRequest& request);

/// Plans a route of an arc, a line and an arc from one place and heading to another.
void turning_circle_route_plan(TurningCircleRoute& route, TurningCircleRequest& request);

/// Gives the place and the heading at a parameter from 0 to 1 of the route.
void turning_circle_route_evaluate(TurningCircleRoute& route, f32 t, PoseFrame& out);

}  // namespace title
