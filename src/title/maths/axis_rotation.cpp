// Rotations about arbitrary axes.
#include "title/maths/axis_rotation.h"

#include "title/maths/scalar_math.h"

namespace title {

namespace {

// A turn between two directions that misses its target by more than this has the wrong sign.
constexpr Number least_hit{0x2072DC, 0.99};

// Compares exactly, without tolerance, so a nearly parallel pair still counts as having an axis.
bool is_zero(const Vec3& v) {
    return v.x == 0 && v.y == 0 && v.z == 0;
}

}  // namespace

// Normalises the caller's axis in place. Splits v into a part along the axis, which stays, and a
// part across it, which turns.
GUEST_FUNCTION(sub_00162370, vec3_rotate_about_axis);
void vec3_rotate_about_axis(Vec3& out, const Vec3& v, Vec3& axis, f32 angle) {
    normalise(axis);
    f32 sine, cosine;
    math_sine_cosine(angle, sine, cosine);
    const Vec3 along = axis * single_dot(v, axis);
    const Vec3 across = v - along;
    const Vec3 ahead = cross(across, axis);
    // A vector on the axis comes back unchanged, free of rounding.
    out = is_zero(ahead) ? v : along + across * cosine + ahead * sine;
}

GUEST_RETURNING(sub_00162500, vec3_turn_between, 2);
void vec3_turn_between(const Vec3& a, const Vec3& b, Vec4& out) {
    Vec3 from = b, to = a, axis;
    normalise(to);
    normalise(from);
    axis = cross(to, from);
    out = {};
    // Parallel and exactly opposite directions both leave out at four zeros.
    if (is_zero(axis)) {
        return;
    }
    normalise(axis);
    const f32 cosine = static_cast<f32>(dot(to, from));
    // Rounding can push the cosine of unit vectors past 1, where no arccosine exists.
    if (math_absolute(cosine) > 1) {
        return;
    }
    f32 angle = static_cast<f32>(math_arccosine(cosine));
    Vec3 turned;
    vec3_rotate_about_axis(turned, from, axis, angle);
    if (dot(turned, to) < least_hit) {
        angle = 0 - angle;
    }
    // The turn leads from b to a: for a = (0, 1, 0) and b = (1, 0, 0) it is (0, 0, -1) with
    // 1.5708.
    out = {axis.x, axis.y, axis.z, angle};
}

GUEST_FUNCTION(sub_00161C70, mat4_rotate_about_point);
void mat4_rotate_about_point(Mat4& matrix, const Vec3& axis, const Vec3& point, f32 angle) {
    const f32 c = static_cast<f32>(math_cosine(angle));
    const f32 s = static_cast<f32>(math_sine(angle));
    const f32 length = static_cast<f32>(::length(axis));
    // An axis without length is replaced by the third one, which avoids dividing by 0.
    const Vec3 u = length == 0 ? Vec3{0, 0, 1} : axis * (1 / length);

    const auto on_axis = [&](f32 a) { return a * a + c * (1 - a * a); };
    const auto off_axis = [&](f32 a, f32 b, f32 side) { return a * b - c * (a * b) + s * side; };
    const Mat4 turn{{{on_axis(u.x), off_axis(u.x, u.y, -u.z), off_axis(u.x, u.z, u.y), 0},
                     {off_axis(u.y, u.x, u.z), on_axis(u.y), off_axis(u.y, u.z, -u.x), 0},
                     {off_axis(u.z, u.x, -u.y), off_axis(u.z, u.y, u.x), on_axis(u.z), 0},
                     {0, 0, 0, 1}}};
    // Copied because point may refer to the matrix's own translation, overwritten next.
    const Vec3 centre = point;
    matrix.translation() = Vec3{} - centre;
    matrix = matrix * turn;
    matrix.translation() += centre;
}

GUEST_RETURNING(sub_0015FC20, vec3_segment_distance_squared, 2);
f64 vec3_segment_distance_squared(const Vec3& start, const Vec3& extent, const Vec3& point) {
    const f32 along = single_dot(point - start, extent);
    Vec3 nearest = start;
    // An extent of zero gives 0 here and stays at start, so whole is never 0 in the division. For
    // extent (4, 0, 0) from the origin and point (2, 3, 0), along is 8 of 16, nearest (2, 0, 0)
    // and the result 9.
    if (!(along <= 0)) {
        const f32 whole = single_dot(extent, extent);
        nearest += along >= whole ? extent : extent * (along / whole);
    }
    return length_squared(point - nearest);
}

}  // namespace title
