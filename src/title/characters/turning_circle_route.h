// Plans a smooth way from one place and heading to another: a turn, a line and a turn.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds the route over the pair of circles in the record; false when one of its arcs is too long.
inline constexpr Original<bool(Ptr<TurningCircleRoute> route, const TurningCircleRequest& request)>
    turning_circle_route_build_turns{0x000B8DC0};

/// Builds a straight route with a blended heading for two places that lie close together.
inline constexpr Original<void(Ptr<TurningCircleRoute> route, const TurningCircleRequest& request)>
    turning_circle_route_build_blend{0x000B9500};

/// Gives the place and the heading on a straight blended route, without the side vector.
inline constexpr Original<void(Ptr<TurningCircleRoute> route, f32 t, PoseFrame& out)>
    turning_circle_route_evaluate_blend{0x000B95E0};

/// Lowers the radius as needed and tries the four pairs of turning circles, the nearest pair first.
inline constexpr Original<void(Ptr<TurningCircleRoute> route, TurningCircleRequest& request)>
    turning_circle_route_choose{0x000B9670};

/// Plans a route of an arc, a line and an arc from one place and heading to another.
inline constexpr Original<void(Ptr<TurningCircleRoute> route, TurningCircleRequest& request)> turning_circle_route_plan{
    0x000B9930};

/// Gives the place and the heading at a parameter from 0 to 1 of the route.
inline constexpr Original<void(Ptr<TurningCircleRoute> route, f32 t, PoseFrame& out)> turning_circle_route_evaluate{
    0x000B9950};

}  // namespace title
