// Builds matrices from angles, viewing directions, projections and mirrors.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds a matrix that stands at the eye and looks at the target.
inline constexpr Original<void(Mat4& out, const Vec3& eye, const Vec3& target)> mat4_set_look_at{0x001610F0};

/// Builds an orthographic projection.
inline constexpr Original<void(Mat4& out, f32 width, f32 aspect, f32 z1, f32 z2)> mat4_set_orthographic{0x00161240};

/// Builds a perspective projection, which is the same for every field of view.
inline constexpr Original<void(Mat4& out, f32 field_of_view, f32 aspect, f32 z1, f32 z2)> mat4_set_perspective{
    0x001612E0};

/// Turns the matrix about its own X axis and keeps its place.
inline constexpr Original<void(Mat4& matrix, f32 angle)> mat4_rotate_x{0x001613A0};

/// Turns the matrix about its own Y axis and keeps its place.
inline constexpr Original<void(Mat4& matrix, f32 angle)> mat4_rotate_y{0x00161470};

/// Turns the matrix about its own Z axis and keeps its place.
inline constexpr Original<void(Mat4& matrix, f32 angle)> mat4_rotate_z{0x00161530};

/// Writes the rotation made of three angles into the 3x3 part and keeps the rest.
inline constexpr Original<void(Mat4& out, f32 angle_x, f32 angle_y, f32 angle_z)> mat4_set_euler_angles{0x001615F0};

/// Makes the three axes unit length and square to each other, keeping the direction of row 2.
inline constexpr Original<void(Mat4& matrix)> mat4_orthonormalise{0x00161740};

/// Writes a look-at rotation with a roll into the 3x3 part and keeps the rest.
inline constexpr Original<void(Mat4& out, const Vec3& eye, const Vec3& target, f32 roll)> mat4_set_look_at_rolled{
    0x00161820};

/// Reads the three angles of the 3x3 part back.
inline constexpr Original<void(Vec3& out, const Mat4& matrix)> mat4_get_euler_angles{0x00161A00};

/// Builds the reflection in the plane through a point with a normal.
inline constexpr Original<void(Mat4& out, const Vec3& normal, const Vec3& point)> mat4_set_mirror{0x00161AD0};

}  // namespace title
