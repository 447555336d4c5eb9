// The title's matrix functions, over the operators that C++ code uses.
#include "title/maths/matrix.h"

namespace title {

// Expands along the first row, with the products in f64. The identity gives 1; a rotation that
// mirrors gives a negative number.
GUEST_RETURNING(sub_00161700, mat4_rotation_determinant, 0);
f64 mat4_rotation_determinant(const Mat4& matrix) {
    const Vec4 &x = matrix.rows[0], &y = matrix.rows[1], &z = matrix.rows[2];
    return (f64{y.y} * z.z - f64{y.z} * z.y) * x.x - (f64{y.x} * z.z - f64{y.z} * z.x) * x.y +
           (f64{y.x} * z.y - f64{y.y} * z.x) * x.z;
}

// Writes one axis after the other. The callers that compute new axes have all three ready before
// the first write, which lets out be one of their inputs.
static void set_rotation(Mat4& out, const Vec3& x, const Vec3& y, const Vec3& z) {
    out.axis(0) = x;
    out.axis(1) = y;
    out.axis(2) = z;
}

GUEST_RETURNING(sub_00160010, mat4_reset_rotation, 0);
void mat4_reset_rotation(Mat4& matrix) {
    set_rotation(matrix, {1, 0, 0}, {0, 1, 0}, {0, 0, 1});
}

GUEST_FUNCTION(sub_000653B0, mat4_copy_rotation);
void mat4_copy_rotation(Mat4& out, const Mat4& from) {
    set_rotation(out, from.axis(0), from.axis(1), from.axis(2));
}

GUEST_RETURNING(sub_00160E90, mat4_scale_rotation, 1);
void mat4_scale_rotation(Mat4& out, const Mat4& matrix, f32 factor) {
    set_rotation(out, matrix.axis(0) * factor, matrix.axis(1) * factor, matrix.axis(2) * factor);
}

GUEST_RETURNING(sub_00160530, mat4_transpose_rotation, 0);
void mat4_transpose_rotation(Mat4& matrix) {
    // Each new axis collects one component of the three old ones: the first gets x.x, y.x and z.x.
    const Vec3 x = matrix.axis(0), y = matrix.axis(1), z = matrix.axis(2);
    set_rotation(matrix, {x.x, y.x, z.x}, {x.y, y.y, z.y}, {x.z, y.z, z.z});
}

GUEST_RETURNING(sub_001600B0, mat4_multiply_rotation, 2);
void mat4_multiply_rotation(Mat4& out, const Mat4& a, const Mat4& b) {
    set_rotation(out, rotate(a.axis(0), b), rotate(a.axis(1), b), rotate(a.axis(2), b));
}

GUEST_RETURNING(sub_00160260, mat4_multiply_rotation_in_place, 0);
void mat4_multiply_rotation_in_place(Mat4& a, const Mat4& b) {
    // a is input and output here, which works because all three products exist before set_rotation
    // writes.
    mat4_multiply_rotation(a, a, b);
}

// Unit axes in b make this a's rotation as seen from b, and equal rotations give the identity. A
// scale in b is not divided out: a scale of 2 doubles the result.
GUEST_RETURNING(sub_001605E0, mat4_relative_rotation_in_place, 0);
void mat4_relative_rotation_in_place(Mat4& a, const Mat4& b) {
    set_rotation(a, unrotate(a.axis(0), b), unrotate(a.axis(1), b), unrotate(a.axis(2), b));
}

// Row i depends on row i of the inputs alone, so out may be a or b. The last column is weighted
// too: weights that do not add up to 1 change a corner entry of 1.
GUEST_RETURNING(sub_00160F20, mat4_weighted_sum, 1);
void mat4_weighted_sum(Mat4& out, const Mat4& a, f32 weight_a, const Mat4& b, f32 weight_b) {
    for (int i = 0; i < 4; ++i) {
        out.rows[i] = a.rows[i] * weight_a + b.rows[i] * weight_b;
    }
}

// To take several shares between the same two matrices, keep the place_difference and call
// place_along for each.
Mat4 place_between(const Mat4& start, const Mat4& end, f64 share) {
    return place_along(start, place_difference(start, end), share);
}

Mat4 place_difference(const Mat4& start, const Mat4& end) {
    Mat4 difference;
    for (int i = 0; i < 4; ++i) {
        difference.rows[i] = end.rows[i] - start.rows[i];
    }
    return difference;
}

// A share of 0 gives the start and 1 the end, apart from rounding; others outside that range go
// beyond them. The axes are not made unit length again: halfway between two unit axes at right
// angles, the length is about 0.71.
Mat4 place_along(const Mat4& start, const Mat4& difference, f64 share) {
    const f32 weight = static_cast<f32>(share);
    Mat4 place;
    for (int i = 0; i < 4; ++i) {
        place.rows[i] = start.rows[i] + difference.rows[i] * weight;
    }
    return place;
}

// The direction is stored as it is, so it should be unit length and square to the second axis,
// which stays. With that axis at +Y, a direction of +Z gives a first axis of +X. A direction along
// the second axis leaves no cross product to normalise.
void place_face(Mat4& place, const Vec3& direction) {
    place.axis(2) = direction;
    place.axis(0) = normalised(cross(place.axis(1), direction));
}

}  // namespace title
