// Combines, inverts and applies the 4x4 matrices that place everything in the game.
//
// C++ code multiplies with a * b, and uses transform, untransform, rotate, unrotate and rigid_inverse of
// guest/vectors.h. "Rotation" means the 3x3 part, with whatever scale it holds.
#pragma once

#include "guest/guest.h"

namespace title {

/// Stores the inverse of a rotation with translation in out.
void mat4_rigid_inverse(Mat4& out, const Mat4& matrix);
void mat4_rigid_inverse_in_place(Mat4& matrix);

/// Stores a as seen from b (a times the rigid inverse of b) in out.
void mat4_relative(Mat4& out, const Mat4& a, const Mat4& b);
void mat4_relative_in_place(Mat4& a, const Mat4& b);

/// Returns the determinant of the rotation, unrounded.
f64 mat4_rotation_determinant(const Mat4& matrix);

/// Makes the rotation the identity and keeps the translation.
void mat4_reset_rotation(Mat4& matrix);

/// These change the rotation of their first matrix only, and leave its last row and column as they are.
void mat4_copy_rotation(Mat4& out, const Mat4& from);
void mat4_scale_rotation(Mat4& out, const Mat4& matrix, f32 factor);
void mat4_transpose_rotation(Mat4& matrix);
void mat4_multiply_rotation(Mat4& out, const Mat4& a, const Mat4& b);
void mat4_multiply_rotation_in_place(Mat4& a, const Mat4& b);
/// The rotation of a times the transposed rotation of b.
void mat4_relative_rotation_in_place(Mat4& a, const Mat4& b);

/// Stores the weighted sum of all 16 entries of two matrices in out.
void mat4_weighted_sum(Mat4& out, const Mat4& a, f32 weight_a, const Mat4& b, f32 weight_b);

void mat4_copy(Mat4& out, const Mat4& from);
void mat4_clear(Mat4& matrix);
void mat4_set_identity(Mat4& matrix);
void mat4_add_in_place(Mat4& a, const Mat4& b);
void mat4_subtract_in_place(Mat4& a, const Mat4& b);
void mat4_scale_in_place(Mat4& matrix, f32 factor);
void mat4_multiply(Mat4& out, const Mat4& a, const Mat4& b);
void mat4_multiply_in_place(Mat4& a, const Mat4& b);

// The point forms always write a fourth component, 1.
void mat4_transform_point(Vec4& out, const Vec3& point, const Mat4& matrix);
void mat4_transform_point_in_place(Vec4& point, const Mat4& matrix);
void mat4_untransform_point(Vec4& out, const Vec3& point, const Mat4& matrix);
void mat4_untransform_point_in_place(Vec4& point, const Mat4& matrix);
void mat4_rotate_vector(Vec3& out, const Vec3& v, const Mat4& matrix);
void mat4_rotate_vector_in_place(Vec3& v, const Mat4& matrix);
void mat4_unrotate_vector(Vec3& out, const Vec3& v, const Mat4& matrix);
void mat4_unrotate_vector_in_place(Vec3& v, const Mat4& matrix);

}  // namespace title
