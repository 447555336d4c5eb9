// Gives smooth curves through control points to cameras and to characters that follow a path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// A smooth curve through points.
struct CurvePath {
    u32 point_count;
    Ptr<Vec4> points;  // w is not used
    b8 is_closed;      // the last point joins the first
    u8 unknown_9[3];
};
static_assert(sizeof(CurvePath) == 12);

/// Gives the place and the direction at a parameter, which counts the points; null: not wanted.
void curve_path_evaluate(Ptr<CurvePath> path, f32 parameter, Vec4* point, Vec4* tangent);

/// Returns the parameter at which the curve comes nearest to a point, of `steps` parameters between any two points.
f64 curve_path_find_nearest(Ptr<CurvePath> path, const Vec3& point, u32 steps);

/// Returns the length from one point to another, along `steps` lines between any two points. A closed curve can be
/// measured across its begin.
f64 curve_path_measure(Ptr<CurvePath> path, u32 steps, u32 first, u32 last);

}  // namespace title
