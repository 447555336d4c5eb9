// Vector and matrix functions that the title's own code calls. C++ code has the operators and functions of
// guest/vectors.h instead: dot(a, b) for vec3_dot, a + b for vec3_add, a * b for mat4_multiply.
#include "guest/guest.h"

namespace title {

namespace {

// The registration below is this function's only use here, and the unnamed namespace keeps it out
// of reach of other C++ files. The result is returned as f64, without rounding to f32 in this
// wrapper.
f64 vec2_dot(const Vec2& a, const Vec2& b) {
    return dot(a, b);
}
GUEST_FUNCTION(sub_0015F5A0, vec2_dot);

f64 vec3_dot(const Vec3& a, const Vec3& b) {
    return dot(a, b);
}
GUEST_FUNCTION(sub_0015F5C0, vec3_dot);

f64 vec4_dot(const Vec4& a, const Vec4& b) {
    return dot(a, b);
}
GUEST_FUNCTION(sub_0015F5E0, vec4_dot);

f64 vec2_length(const Vec2& v) {
    return length(v);
}
GUEST_FUNCTION(sub_0015F610, vec2_length);

f64 vec3_length(const Vec3& v) {
    return length(v);
}
GUEST_FUNCTION(sub_0015F640, vec3_length);

f64 vec2_distance(const Vec2& a, const Vec2& b) {
    return distance(a, b);
}
GUEST_FUNCTION(sub_0015F400, vec2_distance);

f64 vec3_distance(const Vec3& a, const Vec3& b) {
    return distance(a, b);
}
GUEST_FUNCTION(sub_0015F440, vec3_distance);

f64 vec4_distance(const Vec4& a, const Vec4& b) {
    return distance(a, b);
}
GUEST_FUNCTION(sub_0015F490, vec4_distance);

// Compare this with a squared limit: (3, 4, 0) gives 25 where vec3_length gives 5.
f64 vec3_length_squared(const Vec3& v) {
    return length_squared(v);
}
GUEST_FUNCTION(sub_0015F680, vec3_length_squared);

f64 vec2_distance_squared(const Vec2& a, const Vec2& b) {
    return distance_squared(a, b);
}
GUEST_FUNCTION(sub_0015F500, vec2_distance_squared);

f64 vec3_distance_squared(const Vec3& a, const Vec3& b) {
    return distance_squared(a, b);
}
GUEST_FUNCTION(sub_0015F530, vec3_distance_squared);

f64 vec4_distance_squared(const Vec4& a, const Vec4& b) {
    return distance_squared(a, b);
}
GUEST_FUNCTION(sub_0015F560, vec4_distance_squared);

// Changes v and also hands on the number that normalise returns, so title code gets both from one
// call.
f64 vec2_normalise_in_place(Vec2& v) {
    return normalise(v);
}
GUEST_FUNCTION(sub_0015F6B0, vec2_normalise_in_place);

f64 vec3_normalise_in_place(Vec3& v) {
    return normalise(v);
}
GUEST_FUNCTION(sub_0015F730, vec3_normalise_in_place);

f64 vec4_normalise_in_place(Vec4& v) {
    return normalise(v);
}
GUEST_FUNCTION(sub_0015F7D0, vec4_normalise_in_place);

// The copy comes first, so v keeps its value unless the caller passes it as out as well.
f64 vec3_normalise(Vec3& out, const Vec3& v) {
    out = v;
    return normalise(out);
}
GUEST_FUNCTION(sub_0015F890, vec3_normalise);

// The blend is complete before the assignment, so out may be a or b.
void vec3_interpolate(Vec3& out, const Vec3& a, const Vec3& b, f32 weight) {
    out = interpolate(a, b, weight);
}
GUEST_RETURNING(sub_0015FA90, vec3_interpolate, 1, 2, 0);

void vec4_interpolate(Vec4& out, const Vec4& a, const Vec4& b, f32 weight) {
    out = interpolate(a, b, weight);
}
GUEST_RETURNING(sub_0015FAF0, vec4_interpolate, 1, 2, 0);

// Finishes the whole product before it changes a. It is therefore not the same as vec3_cross with
// a as out, which reads components it has already overwritten.
void vec3_cross_in_place(Vec3& a, const Vec3& b) {
    a = cross(a, b);
}
GUEST_RETURNING(sub_0015FB60, vec3_cross_in_place, 0, 1);

void vec3_cross(Vec3& out, const Vec3& a, const Vec3& b) {
    // In this order, so that title code that passes an input as out gets what the console gave it.
    out.x = a.y * b.z - a.z * b.y;
    // When out is a, a.x is already new here. For (1, 2, 3) and (4, 5, 6) the true product is (-3,
    // 6, -3), but with out as a this line gives 3 * 4 + 3 * 6 = 30.
    out.y = a.z * b.x - a.x * b.z;
    // Continuing that example, both inputs from a are new by now: -3 * 5 - 30 * 4 = -135.
    out.z = a.x * b.y - a.y * b.x;
}
GUEST_RETURNING(sub_0015FBC0, vec3_cross, 1, 2, 0);

// The sum is made first and then stored, so out may be either input, unlike in vec3_cross.
void vec3_add(Vec3& out, const Vec3& a, const Vec3& b) {
    out = a + b;
}
GUEST_RETURNING(sub_0015F210, vec3_add, 1, 2, 0);

void vec4_add(Vec4& out, const Vec4& a, const Vec4& b) {
    out = a + b;
}
GUEST_RETURNING(sub_0015F250, vec4_add, 1, 2, 0);

void vec3_add_in_place(Vec3& a, const Vec3& b) {
    a += b;
}
GUEST_RETURNING(sub_0015F180, vec3_add_in_place, 0, 1);

void vec4_add_in_place(Vec4& a, const Vec4& b) {
    a += b;
}
GUEST_RETURNING(sub_0015F1C0, vec4_add_in_place, 0, 1);

void vec3_subtract(Vec3& out, const Vec3& a, const Vec3& b) {
    out = a - b;
}
GUEST_RETURNING(sub_0015F330, vec3_subtract, 1, 2, 0);

void vec4_subtract(Vec4& out, const Vec4& a, const Vec4& b) {
    out = a - b;
}
GUEST_RETURNING(sub_0015F370, vec4_subtract, 1, 2, 0);

void vec3_subtract_in_place(Vec3& a, const Vec3& b) {
    a -= b;
}
GUEST_RETURNING(sub_0015F2A0, vec3_subtract_in_place, 0, 1);

void vec4_subtract_in_place(Vec4& a, const Vec4& b) {
    a -= b;
}
GUEST_RETURNING(sub_0015F2E0, vec4_subtract_in_place, 0, 1);

void vec3_scale(Vec3& out, const Vec3& v, f32 factor) {
    out = v * factor;
}
GUEST_RETURNING(sub_0015FA00, vec3_scale, 1);

void vec4_scale(Vec4& out, const Vec4& v, f32 factor) {
    out = v * factor;
}
GUEST_RETURNING(sub_0015FA40, vec4_scale, 1);

void vec2_scale_in_place(Vec2& v, f32 factor) {
    v *= factor;
}
GUEST_RETURNING(sub_0015F940, vec2_scale_in_place, 0);

void vec3_scale_in_place(Vec3& v, f32 factor) {
    v *= factor;
}
GUEST_RETURNING(sub_0015F970, vec3_scale_in_place, 0);

void vec4_scale_in_place(Vec4& v, f32 factor) {
    v *= factor;
}
GUEST_RETURNING(sub_0015F9B0, vec4_scale_in_place, 0);

void vec3_clear(Vec3& v) {
    v = {};
}
GUEST_RETURNING(sub_0015F3C0, vec3_clear, 0);

// Clears w too, so the result is not a point in the sense of as_point, which has w = 1.
void vec4_clear(Vec4& v) {
    v = {};
}
GUEST_RETURNING(sub_0015F3E0, vec4_clear, 0);

// A rigid inverse undoes a turn and a move. A matrix with scale needs a general inverse instead.
void mat4_rigid_inverse(Mat4& out, const Mat4& matrix) {
    out = rigid_inverse(matrix);
}
GUEST_RETURNING(sub_00160440, mat4_rigid_inverse, 1);

void mat4_rigid_inverse_in_place(Mat4& matrix) {
    matrix = rigid_inverse(matrix);
}
GUEST_FUNCTION(sub_00160580, mat4_rigid_inverse_in_place);

// Expresses a relative to b: multiplying the result by b gives a back, apart from rounding, as
// long as b is rigid. Equal rigid matrices give the identity.
void mat4_relative(Mat4& out, const Mat4& a, const Mat4& b) {
    out = a * rigid_inverse(b);
}
GUEST_RETURNING(sub_001605B0, mat4_relative, 0);

// The inverse and the product are complete before a is written, so a and b may be the same matrix.
void mat4_relative_in_place(Mat4& a, const Mat4& b) {
    a = a * rigid_inverse(b);
}
GUEST_FUNCTION(sub_00160830, mat4_relative_in_place);

void mat4_copy(Mat4& out, const Mat4& from) {
    out = from;
}
GUEST_FUNCTION(sub_00012800, mat4_copy);

// The corner entry becomes 0 as well, so this is no neutral start for products; mat4_set_identity
// is.
void mat4_clear(Mat4& matrix) {
    matrix = {};
}
GUEST_RETURNING(sub_0015FFB0, mat4_clear, 0);

void mat4_set_identity(Mat4& matrix) {
    matrix = identity;
}
GUEST_RETURNING(sub_00160050, mat4_set_identity, 0);

// Adds the last column too: two matrices with 1 in the corner give 2 there. Scaling that sum by
// 0.5 gives their average and brings the 1 back.
void mat4_add_in_place(Mat4& a, const Mat4& b) {
    for (int i = 0; i < 4; ++i) {
        a.rows[i] += b.rows[i];
    }
}
GUEST_RETURNING(sub_0015FDB0, mat4_add_in_place, 0);

// Two matrices with the same last column leave zeros there, so the result is a difference and not
// a place.
void mat4_subtract_in_place(Mat4& a, const Mat4& b) {
    for (int i = 0; i < 4; ++i) {
        a.rows[i] -= b.rows[i];
    }
}
GUEST_RETURNING(sub_0015FEB0, mat4_subtract_in_place, 0);

// Scales all 16 entries, translation and corner included. mat4_scale_rotation changes the axes
// alone.
void mat4_scale_in_place(Mat4& matrix, f32 factor) {
    for (Vec4& row : matrix.rows) {
        row *= factor;
    }
}
GUEST_RETURNING(sub_00160DA0, mat4_scale_in_place, 0);

// Vectors are rows, so the product applies a first and b second; swapping them gives a different
// place. The product is complete before out is written, so out may be an input.
void mat4_multiply(Mat4& out, const Mat4& a, const Mat4& b) {
    out = a * b;
}
GUEST_RETURNING(sub_00160240, mat4_multiply, 0);

void mat4_multiply_in_place(Mat4& a, const Mat4& b) {
    a = a * b;
}
GUEST_FUNCTION(sub_00160410, mat4_multiply_in_place);

/// The point forms always write a fourth component.
Vec4 as_point(const Vec3& v) {
    // The 1 is written whatever w the input had.
    return {v.x, v.y, v.z, 1};
}

// Reads three floats but writes four, so out needs room for a whole Vec4; with only a Vec3 there,
// the float behind it would be overwritten.
void mat4_transform_point(Vec4& out, const Vec3& point, const Mat4& matrix) {
    out = as_point(transform(point, matrix));
}
GUEST_RETURNING(sub_00160AC0, mat4_transform_point, 2);

// The old w is ignored: even a vector with w = 0 is moved by the translation and ends with w = 1.
// Directions belong in mat4_rotate_vector_in_place.
void mat4_transform_point_in_place(Vec4& point, const Mat4& matrix) {
    point = as_point(transform(point.xyz(), matrix));
}
GUEST_RETURNING(sub_00160B70, mat4_transform_point_in_place, 0);

// Goes the opposite way to mat4_transform_point: from the space the matrix leads to, back into its
// own. Like that function it writes four floats.
void mat4_untransform_point(Vec4& out, const Vec3& point, const Mat4& matrix) {
    out = as_point(untransform(point, matrix));
}
GUEST_RETURNING(sub_00160C20, mat4_untransform_point, 2);

void mat4_untransform_point_in_place(Vec4& point, const Mat4& matrix) {
    point = as_point(untransform(point.xyz(), matrix));
}
GUEST_RETURNING(sub_00160CF0, mat4_untransform_point_in_place, 1);

// Uses the 3x3 part only, so the translation has no effect, and writes three floats, unlike the
// point forms.
void mat4_rotate_vector(Vec3& out, const Vec3& v, const Mat4& matrix) {
    out = rotate(v, matrix);
}
GUEST_RETURNING(sub_00160880, mat4_rotate_vector, 1);

void mat4_rotate_vector_in_place(Vec3& v, const Mat4& matrix) {
    v = rotate(v, matrix);
}
GUEST_RETURNING(sub_00160910, mat4_rotate_vector_in_place, 0);

// Multiplies by the transposed rotation, which undoes mat4_rotate_vector only for unit axes at
// right angles. With a scale of 2, rotating and then unrotating makes a vector 4 times as long.
void mat4_unrotate_vector(Vec3& out, const Vec3& v, const Mat4& matrix) {
    out = unrotate(v, matrix);
}
GUEST_RETURNING(sub_001609A0, mat4_unrotate_vector, 1);

// The result is complete before v is replaced, so no component is read after it has changed.
void mat4_unrotate_vector_in_place(Vec3& v, const Mat4& matrix) {
    v = unrotate(v, matrix);
}
GUEST_RETURNING(sub_00160A30, mat4_unrotate_vector_in_place, 0);

}  // namespace

}  // namespace title
