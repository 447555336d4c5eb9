// The title's matrix builders. The order of operations is the title's own, since it decides the last bits.
#include "title/maths/matrix_builders.h"

#include "title/maths/scalar_math.h"

namespace title {

namespace {

// Below this length of the first column's upper part, a rotation looks straight up or down.
constexpr Number steepest_rotation{0x20F1E0, 1e-6};

// Takes both values from one call, so that they belong to the same angle.
struct SineCosine {
    f32 sine, cosine;

    explicit SineCosine(f32 angle) { math_sine_cosine(angle, sine, cosine); }
};

/// Turns two axes towards each other.
void rotate_axes(Vec3& from, Vec3& towards, f32 angle) {
    const SineCosine turn(angle);
    // The old value is needed twice: without the copy, the second line would use the axis already
    // turned. A quarter turn makes from the old towards, and towards the negative of the old from.
    const Vec3 before = from;
    from = before * turn.cosine + towards * turn.sine;
    towards = towards * turn.cosine - before * turn.sine;
}

}  // namespace

// Mixes two rows and leaves the translation row alone, so the turn comes before what the matrix
// already does.
GUEST_RETURNING(sub_001613A0, mat4_rotate_x, 0);
void mat4_rotate_x(Mat4& matrix, f32 angle) {
    rotate_axes(matrix.axis(1), matrix.axis(2), angle);
}

GUEST_RETURNING(sub_00161470, mat4_rotate_y, 0);
void mat4_rotate_y(Mat4& matrix, f32 angle) {
    // Z comes before X here; the other order would turn the opposite way.
    rotate_axes(matrix.axis(2), matrix.axis(0), angle);
}

GUEST_RETURNING(sub_00161530, mat4_rotate_z, 0);
void mat4_rotate_z(Mat4& matrix, f32 angle) {
    rotate_axes(matrix.axis(0), matrix.axis(1), angle);
}

// The third axis depends on the X and Y angles only, and the first components of the axes on Y and
// Z only. mat4_get_euler_angles relies on this to separate the angles.
GUEST_RETURNING(sub_001615F0, mat4_set_euler_angles, 0);
void mat4_set_euler_angles(Mat4& out, f32 angle_x, f32 angle_y, f32 angle_z) {
    const SineCosine x(angle_x), y(angle_y), z(angle_z);
    out.axis(0) = {z.cosine * y.cosine, x.sine * (z.cosine * y.sine) + x.cosine * z.sine,
                   z.sine * x.sine - (z.cosine * y.sine) * x.cosine};
    // Subtracting from 0 rather than negating gives +0 where the product is +0.
    out.axis(1) = {0 - z.sine * y.cosine, z.cosine * x.cosine - x.sine * (z.sine * y.sine),
                   x.sine * z.cosine + (z.sine * y.sine) * x.cosine};
    out.axis(2) = {y.sine, 0 - y.cosine * x.sine, x.cosine * y.cosine};
}

GUEST_FUNCTION(sub_00161A00, mat4_get_euler_angles);
void mat4_get_euler_angles(Vec3& out, const Mat4& matrix) {
    const Vec3 x = matrix.axis(0), y = matrix.axis(1), z = matrix.axis(2);
    const auto angle = [](f32 opposite, f32 adjacent) {
        return static_cast<f32>(math_arctangent_2(opposite, adjacent));
    };
    // This is the size of the cosine of the Y angle without its sign, so that angle comes back
    // between minus and plus a quarter turn. Angles set beyond that return as another triple for
    // the same rotation.
    const f32 cosine_y = static_cast<f32>(math_square_root(x.x * x.x + y.x * y.x));
    if (cosine_y > steepest_rotation) {
        out = {angle(0 - z.y, z.z), angle(z.x, cosine_y), angle(0 - y.x, x.x)};
    } else {
        // Looking straight along X, the X and Z turns share one axis and cannot be told apart, so
        // X takes both and Z is 0. X 30 and Z 20 degrees come back as X 50 when Y is 90, and as X
        // 10 when Y is -90.
        out = {angle(y.z, y.y), angle(z.x, cosine_y), 0};
    }
}

GUEST_FUNCTION(sub_00161740, mat4_orthonormalise);
void mat4_orthonormalise(Mat4& matrix) {
    matrix.rows[0].w = matrix.rows[1].w = matrix.rows[2].w = 0;
    // The third axis comes first because the others are built from it. The old second axis is
    // discarded, so a mirrored matrix does not stay mirrored. The first axis must not be parallel
    // to the third.
    normalise(matrix.axis(2));
    matrix.axis(1) = cross(matrix.axis(2), matrix.axis(0));
    normalise(matrix.axis(1));
    // Already unit length, as the cross product of two unit axes at right angles.
    matrix.axis(0) = cross(matrix.axis(1), matrix.axis(2));
}

GUEST_RETURNING(sub_001610F0, mat4_set_look_at, 0);
void mat4_set_look_at(Mat4& out, const Vec3& eye, const Vec3& target) {
    Vec3 forward = target - eye;
    normalise(forward);
    // Left unnormalised, its length is the cosine of the pitch: 0.5 at 60 degrees up, and 0
    // straight up or down. Looking along +Z gives right as -X and up as +Y.
    const Vec3 right = cross(forward, {0, 1, 0});
    const Vec3 up = cross(right, forward);
    out = {{{right.x, right.y, right.z, 0},
            {up.x, up.y, up.z, 0},
            {forward.x, forward.y, forward.z, 0},
            {eye.x, eye.y, eye.z, 1}}};
}

GUEST_FUNCTION(sub_00161820, mat4_set_look_at_rolled);
void mat4_set_look_at_rolled(Mat4& out, const Vec3& eye, const Vec3& target, f32 roll) {
    const Vec3 forward = target - eye;
    const Vec3 right = cross({0, 1, 0}, forward);
    out.axis(0) = right;
    out.axis(1) = cross(forward, right);
    out.axis(2) = forward;
    // The axes must be unit length before the roll mixes the first two, or it would skew them.
    for (int i = 0; i < 3; ++i) {
        normalise(out.axis(i));
    }
    mat4_rotate_z(out, roll);
}

GUEST_RETURNING(sub_00161240, mat4_set_orthographic, 0);
void mat4_set_orthographic(Mat4& out, f32 width, f32 aspect, f32 z1, f32 z2) {
    // Maps z = -z1 to 0 and z = -z2 to 1: with 1 and 101 the scale is -0.01, and -101 gives 1.01 -
    // 0.01 = 1. z1 and z2 must differ.
    const f32 depth_scale = 1 / (z1 - z2);
    out = {
        {{2 / width, 0, 0, 0}, {0, 2 / (width / aspect), 0, 0}, {0, 0, depth_scale, 0}, {0, 0, depth_scale * z1, 1}}};
}

GUEST_RETURNING(sub_001612E0, mat4_set_perspective, 0);
void mat4_set_perspective(Mat4& out, f32 field_of_view, f32 aspect, f32 z1, f32 z2) {
    const f32 scale = static_cast<f32>(1 / math_tangent(field_of_view * 0.5f));
    const f32 depth = z1 - z2;
    // The 1 in the third row copies z into w for the later division. An aspect of 2 halves the
    // scale of x against that of y.
    out = {{{scale / aspect, 0, 0, 0}, {0, scale, 0, 0}, {0, 0, z2 / depth, 1}, {0, 0, z1 * z2 / depth, 0}}};
}

GUEST_RETURNING(sub_00161AD0, mat4_set_mirror, 1);
// Moves a point by twice its distance from the plane, against the normal. For the plane y = 3 the
// y entry is -1 and the translation 6, so y = 5 goes to 1. A normal that is not unit length also
// stretches.
void mat4_set_mirror(Mat4& out, const Vec3& normal, const Vec3& point) {
    const Vec3 n = normal;
    const f32 distance = n.y * point.y + n.x * point.x + n.z * point.z;
    const f32 xy = n.x * n.y * -2, xz = n.x * n.z * -2, yz = n.y * n.z * -2;
    out = {{{1 - n.x * n.x * 2, xy, xz, 0},
            {xy, 1 - n.y * n.y * 2, yz, 0},
            {xz, yz, 1 - n.z * n.z * 2, 0},
            {distance * n.x * 2, distance * n.y * 2, distance * n.z * 2, 1}}};
}

}  // namespace title
