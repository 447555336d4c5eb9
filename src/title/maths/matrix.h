// Changes the rotations of the 4x4 matrices that place everything in the game.
//
// "Rotation" means the 3x3 part, with whatever scale it holds. For whole matrices, guest/vectors.h has a * b,
// transform, untransform, rotate, unrotate, rigid_inverse and identity.
#pragma once

#include "guest/guest.h"

namespace title {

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

/// The matrix between two others, element by element.
Mat4 place_between(const Mat4& start, const Mat4& end, f64 share);

/// What leads from one matrix to another, and the matrix a share of it beyond the start, element by element.
Mat4 place_difference(const Mat4& start, const Mat4& end);
Mat4 place_along(const Mat4& start, const Mat4& difference, f64 share);

/// Turns an upright place towards a direction.
void place_face(Mat4& place, const Vec3& direction);

}  // namespace title
