// Turns vectors and matrices about any axis and measures distances to a line segment.
//
// A positive angle about +Z takes +X towards -Y: the opposite sense to mat4_rotate_z.
#pragma once

#include "guest/guest.h"

namespace title {

/// Stores v turned about the axis in out and makes the caller's axis unit length.
void vec3_rotate_about_axis(Vec3& out, const Vec3& v, Vec3& axis, f32 angle);

/// Stores the axis and angle of the turn between two directions, all 0 when they are parallel.
void vec3_turn_between(const Vec3& a, const Vec3& b, Vec4& out);

/// Turns the matrix's rotation about an axis through a point. Its translation becomes the place to which that
/// turn carries the origin.
void mat4_rotate_about_point(Mat4& matrix, const Vec3& axis, const Vec3& point, f32 angle);

/// Returns the squared distance from a point to the segment from start to start + extent, unrounded.
f64 vec3_segment_distance_squared(const Vec3& start, const Vec3& extent, const Vec3& point);

}  // namespace title
