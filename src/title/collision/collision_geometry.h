// Measures a point's distance from a line and turns a matrix about an axis.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns a point's distance from a line and writes the nearest point; -1.0 beside a segment.
inline constexpr Original<f64(const Vec3& start, const Vec3& end, const Vec3& point, Vec3& foot, bool infinite)>
    collision_geometry_line_distance{0x000D9680};

/// Turns a matrix about an axis, and its position about a pivot when one is given.
inline constexpr Original<void(Mat4& matrix, const Vec4& axis_angle, const Vec3* pivot)> collision_geometry_turn_matrix{
    0x000D9CA0};

}  // namespace title
