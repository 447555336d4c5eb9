// Distances from lines, and turns about an axis.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/collision/collision_geometry.h"

#include "guest/substitute.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix_builders.h"

namespace title {

f64 collision_geometry_line_distance(const Vec3& start, const Vec3& end, const Vec3& point, Vec3& foot, bool infinite) {
    constexpr f64 beside = -1;
    const Vec3 way = end - start;
    const f64 whole = length(way);
    if (whole == 0) {
        return beside;
    }
    const Vec3 direction = way * static_cast<f32>(1 / whole);
    const f64 along = dot(direction, point - start);
    if (!infinite && (along < 0 || along > whole)) {
        return beside;
    }
    foot = start + direction * static_cast<f32>(along);
    return distance(foot, point);
}

/// Title code that wants the distance alone gives its flag in place of the foot.
static f64 line_distance(const Vec3& start, const Vec3& end, const Vec3& point, Ptr<Vec3> foot, bool infinite) {
    constexpr u32 highest_flag = 1;
    Vec3 unused;
    return foot.address > highest_flag ? collision_geometry_line_distance(start, end, point, *foot, infinite)
                                       : collision_geometry_line_distance(start, end, point, unused, foot.address);
}
GUEST_SUBSTITUTE(sub_000D9680, line_distance);

GUEST_FUNCTION(sub_000D9CA0, collision_geometry_turn_matrix);
void collision_geometry_turn_matrix(Mat4& matrix, const Vec4& axis_angle, const Vec3* pivot) {
    Vec3 axis = axis_angle.xyz();
    for (int row = 0; row < 3; ++row) {
        vec3_rotate_about_axis(matrix.axis(row), Vec3{matrix.axis(row)}, axis, axis_angle.w);
    }
    if (pivot) {
        Vec3 turned;
        vec3_rotate_about_axis(turned, matrix.translation() - *pivot, axis, axis_angle.w);
        matrix.translation() = turned + *pivot;
        matrix.rows[3].w = 1;
    }
    mat4_orthonormalise(matrix);
}

}  // namespace title
