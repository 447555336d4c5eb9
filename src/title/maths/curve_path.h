// Gives smooth curves through control points to cameras and to characters that follow a path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Count, points and closed flag of a path or curve.
struct CurvePath {
    u32 point_count;
    Ptr<Vec4> points;  // w is not used
    bool is_closed;    // the last point joins the first
    u8 unknown_9[3];
};
static_assert(sizeof(CurvePath) == 12);

/// Gives the curve's point and tangent at a parameter; an output address of 0 is not wanted.
inline constexpr Original<void(Ptr<CurvePath> path, f32 parameter, Vec4* point, Vec4* tangent)> curve_path_evaluate{
    0x00176F10};

/// Returns the parameter of the curve sample nearest to a point.
inline constexpr Original<f64(Ptr<CurvePath> path, const Vec3& point, u32 steps)> curve_path_find_nearest{0x001772E0};

/// Returns the length of the curve between two segments.
inline constexpr Original<f64(Ptr<CurvePath> path, u32 steps, u32 first_segment, u32 end_segment)> curve_path_measure{
    0x001773C0};

}  // namespace title
