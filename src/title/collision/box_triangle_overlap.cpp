// Looks for an axis on which a box and a triangle lie apart: if there is none, they touch.
#include "title/collision/box_triangle_overlap.h"

#include <algorithm>
#include <cmath>

#include "title/collision/collision_query.h"
#include "title/maths/scalar_math.h"

namespace title {

/// Whether points on an axis all lie beyond a box that reaches as far as the radius on either side.
static bool lie_apart(std::initializer_list<f32> points, f32 radius) {
    return std::min(points) > radius || std::max(points) < -radius;
}

#include "title/collision/collision_query.h"
#include "title/maths/scalar_math.h"
GUEST_REGISTERS(sub_0001AD40, box_triangle_overlap_world, EAX, EDX, ECX);
bool box_triangle_overlap_world(const Mat4& box, const Vec3& half_extents, const CollisionHit& triangle) {
    const Vec3 corners[] = {untransform(triangle.corners[0].xyz(), box), untransform(triangle.corners[1].xyz(), box),
                            untransform(triangle.corners[2].xyz(), box)};
    const auto& [a, b, c] = corners;
    const Vec3 edges[] = {b - a, c - b, a - c};

    for (int i = 0; i < 3; ++i) {
        const Vec3& edge = edges[i];
        const Vec3 axes[] = {{0, -edge.z, edge.y}, {edge.z, 0, -edge.x}, {-edge.y, edge.x, 0}};
        for (const Vec3& axis : axes) {
            // Both ends of the edge are at one place on this axis.
            const f32 radius = single_dot(half_extents, {std::fabs(axis.x), std::fabs(axis.y), std::fabs(axis.z)});
            if (lie_apart({single_dot(corners[i], axis), single_dot(corners[(i + 2) % 3], axis)}, radius)) {
                return false;
            }
        }
    }
    if (lie_apart({a.x, b.x, c.x}, half_extents.x) || lie_apart({a.y, b.y, c.y}, half_extents.y) ||
        lie_apart({a.z, b.z, c.z}, half_extents.z)) {
        return false;
    }
    const Vec3 normal = cross(edges[0], edges[1]);
    return box_triangle_overlap_plane(normal, half_extents, -single_dot(normal, a));
}

GUEST_REGISTERS(sub_00173F30, box_triangle_overlap_model, EAX, ECX);
bool box_triangle_overlap_model(const Mat4& box, const CollisionHit& triangle, const Vec3& half_extents) {
    return box_triangle_overlap_world(box, half_extents, triangle);
}

GUEST_REGISTERS(sub_0001AC50, box_triangle_overlap_plane, ESI, EAX);
bool box_triangle_overlap_plane(const Vec3& normal, const Vec3& half_extents, f32 offset) {
    // The corner that lies farthest along the normal; the nearest one is opposite.
    const Vec3 far_corner{normal.x > 0 ? half_extents.x : -half_extents.x,
                          normal.y > 0 ? half_extents.y : -half_extents.y,
                          normal.z > 0 ? half_extents.z : -half_extents.z};
    const f64 reach = dot(normal, far_corner);
    return !(offset - reach > 0) && offset + reach >= 0;
}

}  // namespace title
