// Builds matrices from angles, viewing directions, projections and mirrors.
//
// A positive angle turns +Y towards +Z (about X), +Z towards +X (about Y) and +X towards +Y (about Z).
#pragma once

#include "guest/guest.h"

namespace title {

/// Turns the matrix about one of its own axes and keeps its place.
void mat4_rotate_x(Mat4& matrix, f32 angle);
void mat4_rotate_y(Mat4& matrix, f32 angle);
void mat4_rotate_z(Mat4& matrix, f32 angle);

/// Writes the rotation made of three angles (about Z first, then Y, then X) and keeps the rest.
void mat4_set_euler_angles(Mat4& out, f32 angle_x, f32 angle_y, f32 angle_z);

/// Reads the three angles of a rotation back.
void mat4_get_euler_angles(Vec3& out, const Mat4& matrix);

/// Makes the three axes unit length and square to each other, keeping the direction of the third.
void mat4_orthonormalise(Mat4& matrix);

/// Builds a matrix that stands at the eye and looks at the target along its third axis.
/// The first two axes are shorter the steeper it looks, and point the other way than in the rolled form.
void mat4_set_look_at(Mat4& out, const Vec3& eye, const Vec3& target);

/// Writes a look-at rotation with a roll about the line of sight and keeps the rest.
void mat4_set_look_at_rolled(Mat4& out, const Vec3& eye, const Vec3& target, f32 roll);

/// Builds an orthographic projection.
void mat4_set_orthographic(Mat4& out, f32 width, f32 aspect, f32 z1, f32 z2);

/// Builds a perspective projection, which is the same for every field of view: see math_tangent.
void mat4_set_perspective(Mat4& out, f32 field_of_view, f32 aspect, f32 z1, f32 z2);

/// Builds the reflection in the plane through a point with a unit normal.
void mat4_set_mirror(Mat4& out, const Vec3& normal, const Vec3& point);

}  // namespace title
