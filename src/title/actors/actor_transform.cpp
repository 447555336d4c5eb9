// How an actor's position and heading become its place in the world, and directions become headings.
#include "title/actors/actor_transform.h"

#include "title/maths/angles.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"

namespace title {

static Vec3 turned(const Vec3& v, Vec3 axis, f32 angle) {
    Vec3 out;
    vec3_rotate_about_axis(out, v, axis, angle);
    return out;
}

// The heading alone gives the axes at first. An up vector then replaces the second axis, and the
// other two are made perpendicular to it, keeping the heading as far as the tilt allows.
GUEST_FUNCTION(sub_000A26B0, actor_transform_build);
void actor_transform_build(Mat4& matrix, const Vec3& offset, const Vec3& position, f32 heading, const Vec3* up) {
    const Vec3 pivot = position + offset;
    matrix = identity;
    matrix.translation() = position - offset;
    actor_transform_rotate_about(matrix, {0, 1, 0, heading}, &pivot);
    if (up) {
        matrix.axis(1) = *up;
        // The up vector must not lie along the third axis, or this product has no length to
        // normalise.
        matrix.axis(0) = cross(*up, matrix.axis(2));
        normalise(matrix.axis(0));
        matrix.axis(2) = cross(matrix.axis(0), matrix.axis(1));
        normalise(matrix.axis(2));
    }
    mat4_orthonormalise(matrix);
}

// Without a pivot only the axes turn and the place stays; with one the place also circles round
// it.
GUEST_FUNCTION(sub_000A2440, actor_transform_rotate_about);
void actor_transform_rotate_about(Mat4& matrix, const Vec4& axis_angle, const Vec3* pivot) {
    for (int i = 0; i < 3; ++i) {
        matrix.axis(i) = turned(matrix.axis(i), axis_angle.xyz(), axis_angle.w);
    }
    if (pivot) {
        matrix.translation() = turned(matrix.translation() - *pivot, axis_angle.xyz(), axis_angle.w) + *pivot;
        matrix.rows[3].w = 1;
    }
}

Vec2 actor_direction_from_heading(f32 heading) {
    const Vec3 ahead = turned({0, 0, 1}, {0, 1, 0}, heading);
    return {ahead.x, ahead.z};
}

GUEST_FUNCTION(sub_000A2570, actor_heading_from_direction);
f64 actor_heading_from_direction(f32 x, f32 z) {
    // Cosine below which the arctangent gave the opposite direction.
    constexpr Number facing_away_limit{0x2043AC, -0.5};
    // The quotient below cannot be formed for z of 0, so these directions are answered here. A
    // direction of no length counts as x not above 0.
    if (z == 0) {
        constexpr Number minus_right_angle{0x206778, -1.5707964};
        return x > 0 ? f64{minus_right_angle} : f64{right_angle};
    }
    f64 heading = math_arctangent(-x / z);
    Vec3 direction{x, 0, z};
    // At length 1 the product below is a cosine, near 1 or -1, so the limit between them tells the
    // two cases apart. For x 1 and z -1 the arctangent gives 0.785, which looks the opposite way,
    // and half a turn makes it 3.927.
    normalise(direction);
    // The arctangent knows a line, but not which way along it the direction points.
    if (dot(turned({0, 0, 1}, {0, 1, 0}, static_cast<f32>(heading)), direction) < facing_away_limit) {
        heading += half_turn;
    }
    if (heading < 0) {
        heading += full_turn;
    }
    // Adding a full turn to a tiny negative angle can round to exactly a full turn, which becomes
    // 0 here.
    return heading >= full_turn ? heading - full_turn : heading;
}

}  // namespace title
