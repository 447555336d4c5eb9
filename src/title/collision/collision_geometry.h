// Measures a point's distance from a line and turns a matrix about an axis.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// A point's distance from a line, whose nearest point it writes; -1 beside the ends of a line that is not infinite.
f64 collision_geometry_line_distance(const Vec3& start, const Vec3& end, const Vec3& point, Vec3& foot, bool infinite);

/// Turns a matrix about an axis by an angle (w), and its position about a pivot when one is given.
void collision_geometry_turn_matrix(Mat4& matrix, const Vec4& axis_angle, const Vec3* pivot);

}  // namespace title
