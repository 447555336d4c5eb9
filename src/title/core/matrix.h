// Combines, inverts and applies the 4x4 matrices that place everything in the game.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copies a 4x4 matrix.
inline constexpr Original<void(Mat4& out, const Mat4& from)> mat4_copy{0x00012800};

/// Copies the 3x3 part of a matrix and leaves all else as it is.
inline constexpr Original<void(Mat4& out, const Mat4& from)> mat4_copy_rotation{0x000653B0};

/// Adds all 16 entries of b to a.
inline constexpr Original<void(Mat4& a, const Mat4& b)> mat4_add_in_place{0x0015FDB0};

/// Subtracts all 16 entries of b from a.
inline constexpr Original<void(Mat4& a, const Mat4& b)> mat4_subtract_in_place{0x0015FEB0};

/// Sets all 16 entries to 0.
inline constexpr Original<void(Mat4& matrix)> mat4_clear{0x0015FFB0};

/// Makes the 3x3 part the identity and keeps the translation.
inline constexpr Original<void(Mat4& matrix)> mat4_reset_rotation{0x00160010};

/// Makes the matrix the identity.
inline constexpr Original<void(Mat4& matrix)> mat4_set_identity{0x00160050};

/// Stores the product of the 3x3 parts in the 3x3 part of out, which must be neither a nor b.
inline constexpr Original<void(Mat4& out, const Mat4& a, const Mat4& b)> mat4_multiply_rotation{0x001600B0};

/// Stores a x b (first a, then b) in out, which may be a or b.
inline constexpr Original<void(Mat4& out, const Mat4& a, const Mat4& b)> mat4_multiply{0x00160240};

/// Replaces the 3x3 part of a by its product with the 3x3 part of b.
inline constexpr Original<void(Mat4& a, const Mat4& b)> mat4_multiply_rotation_in_place{0x00160260};

/// Replaces a by a x b.
inline constexpr Original<void(Mat4& a, const Mat4& b)> mat4_multiply_in_place{0x00160410};

/// Stores the inverse of a rotation with translation in out, which must be another matrix.
inline constexpr Original<void(Mat4& out, const Mat4& matrix)> mat4_rigid_inverse{0x00160440};

/// Transposes the 3x3 part in place.
inline constexpr Original<void(Mat4& matrix)> mat4_transpose_rotation{0x00160530};

/// Replaces a rotation with translation by its inverse.
inline constexpr Original<void(Mat4& matrix)> mat4_rigid_inverse_in_place{0x00160580};

/// Stores a as seen from b (a x the rigid inverse of b) in out, which may be a or b.
inline constexpr Original<void(Mat4& out, const Mat4& a, const Mat4& b)> mat4_relative{0x001605B0};

/// Replaces the 3x3 part of a by its product with the transposed 3x3 part of b.
inline constexpr Original<void(Mat4& a, const Mat4& b)> mat4_relative_rotation_in_place{0x001605E0};

/// Replaces a by a as seen from b.
inline constexpr Original<void(Mat4& a, const Mat4& b)> mat4_relative_in_place{0x00160830};

/// Stores v turned by the 3x3 part in out, which must not be v.
inline constexpr Original<void(Vec3& out, const Vec3& v, const Mat4& matrix)> mat4_rotate_vector{0x00160880};

/// Turns v by the 3x3 part of the matrix.
inline constexpr Original<void(Vec3& v, const Mat4& matrix)> mat4_rotate_vector_in_place{0x00160910};

/// Stores v turned back by the transposed 3x3 part in out, which must not be v.
inline constexpr Original<void(Vec3& out, const Vec3& v, const Mat4& matrix)> mat4_unrotate_vector{0x001609A0};

/// Turns v back by the transposed 3x3 part of the matrix.
inline constexpr Original<void(Vec3& v, const Mat4& matrix)> mat4_unrotate_vector_in_place{0x00160A30};

/// Stores the point carried by the matrix in out, with w = 1.0.
inline constexpr Original<void(Vec4& out, const Vec3& point, const Mat4& matrix)> mat4_transform_point{0x00160AC0};

/// Carries the point by the matrix and sets its w to 1.0.
inline constexpr Original<void(Vec4& point, const Mat4& matrix)> mat4_transform_point_in_place{0x00160B70};

/// Stores the point as seen from the matrix's own space in out, with w = 1.0.
inline constexpr Original<void(Vec4& out, const Vec3& point, const Mat4& matrix)> mat4_untransform_point{0x00160C20};

/// Takes the point into the matrix's own space and sets its w to 1.0.
inline constexpr Original<void(Vec4& point, const Mat4& matrix)> mat4_untransform_point_in_place{0x00160CF0};

/// Multiplies all 16 entries by the factor.
inline constexpr Original<void(Mat4& matrix, f32 factor)> mat4_scale_in_place{0x00160DA0};

/// Stores the 3x3 part times the factor in the 3x3 part of out.
inline constexpr Original<void(Mat4& out, const Mat4& matrix, f32 factor)> mat4_scale_rotation{0x00160E90};

/// Stores the weighted sum of all 16 entries of two matrices in out, which may be a or b.
inline constexpr Original<void(Mat4& out, const Mat4& a, f32 weight_a, const Mat4& b, f32 weight_b)> mat4_weighted_sum{
    0x00160F20};

/// Returns the determinant of the 3x3 part, unrounded.
inline constexpr Original<f64(const Mat4& matrix)> mat4_rotation_determinant{0x00161700};

}  // namespace title
