// Turns vectors and matrices about any axis and measures distances to a line segment.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the squared distance from a point to the segment from start to start + extent, unrounded.
inline constexpr Original<f64(const Vec3& start, const Vec3& extent, const Vec3& point)> vec3_segment_distance_squared{
    0x0015FC20};

/// Turns the matrix about an axis through a point and replaces its translation.
inline constexpr Original<void(Mat4& matrix, const Vec3& axis, const Vec3& point, f32 angle)> mat4_rotate_about_point{
    0x00161C70};

/// Stores v turned about the axis in out and makes the caller's axis unit length.
inline constexpr Original<void(Vec3& out, const Vec3& v, Vec3& axis, f32 angle)> vec3_rotate_about_axis{0x00162370};

/// Stores the axis and angle of the turn between two directions, all 0 when they are parallel.
inline constexpr Original<void(const Vec3& a, const Vec3& b, Vec4& out)> vec3_turn_between{0x00162500};

}  // namespace title
