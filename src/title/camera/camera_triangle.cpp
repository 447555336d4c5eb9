// Where lines cross triangles, and which point of a triangle lies nearest.
#include "title/camera/camera_triangle.h"

namespace title {

// Either winding works, since the plane test and the three edge tests share one normal. Once the
// plane is crossed, crossing is written, so after false it may hold a point outside the triangle.
GUEST_FUNCTION(sub_00012870, camera_triangle_crosses_segment);
bool camera_triangle_crosses_segment(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& start, const Vec3& end,
                                     Vec4& crossing) {
    const Vec3 normal = cross(b - a, c - a);
    const f64 before = dot(start - a, normal), behind = dot(end - a, normal);
    // Equal values mean a segment parallel to the plane or a triangle without area, and would
    // divide by zero below. Zero at one end only passes: touching the plane counts.
    if (before == behind || (before > 0 && behind > 0) || (before < 0 && behind < 0)) {
        return false;
    }
    // With 3 before and -1 behind, the crossing lies at 3 / (3 + 1) = 0.75 of the segment.
    crossing.w = static_cast<f32>(before / (before - behind));
    crossing.xyz() = start + (end - start) * crossing.w;

    const auto is_inside = [&](const Vec3& from, const Vec3& to) {
        return dot(cross(to - from, crossing.xyz() - from), normal) >= 0;
    };
    return is_inside(a, b) && is_inside(b, c) && is_inside(c, a);
}

GUEST_FUNCTION(sub_00013450, camera_triangle_build);
void camera_triangle_build(CameraTriangle& triangle) {
    const Vec3 &a = triangle.vertices[0].xyz(), &b = triangle.vertices[1].xyz(), &c = triangle.vertices[2].xyz();
    triangle.normal = normalised(cross(b - a, c - a));
    // For a (0,0,0), b (1,0,0), c (0,1,0) the normal is (0,0,1) and this gives (0,1,0), towards c.
    triangle.edge_normals[0].xyz() = cross(a - b, triangle.normal);
    triangle.edge_normals[1].xyz() = cross(b - c, triangle.normal);
    triangle.edge_normals[2].xyz() = cross(c - a, triangle.normal);
}

// Needs the edge normals from camera_triangle_build. They lie in the plane, so the point's height
// above it changes nothing.
GUEST_FUNCTION(sub_00013510, camera_triangle_covers_point);
bool camera_triangle_covers_point(const CameraTriangle& triangle, const Vec3& point) {
    f32 sides[3];
    for (int i = 0; i < 3; ++i) {
        sides[i] = static_cast<f32>(dot(point - triangle.vertices[i].xyz(), triangle.edge_normals[i].xyz()));
    }
    return (sides[0] <= 0 && sides[1] <= 0 && sides[2] <= 0) || (sides[0] >= 0 && sides[1] >= 0 && sides[2] >= 0);
}

/// Of vertices at the same distance the later one.
static Vec3 nearest_vertex(Ptr<Vec4> vertices) {
    Vec3 nearest = vertices[0].xyz();
    for (int i = 1; i < 3; ++i) {
        if (length(vertices[i].xyz()) <= length(nearest)) {
            nearest = vertices[i].xyz();
        }
    }
    return nearest;
}

GUEST_FUNCTION(sub_000135E0, camera_triangle_get_nearest);
void camera_triangle_get_nearest(CameraTriangle& triangle, Vec3& out) {
    camera_triangle_build(triangle);
    const Ptr<Vec4> vertices = triangle.vertices;
    // Foot of the perpendicular from the origin to the plane; nothing on the triangle can be
    // nearer.
    out = triangle.normal * static_cast<f32>(dot(vertices[0].xyz(), triangle.normal));
    if (camera_triangle_covers_point(triangle, out)) {
        return;
    }

    bool is_on_edge = false;
    for (int i = 0; i < 3; ++i) {
        const Vec3 start = vertices[(i + 1) % 3].xyz(), along = vertices[i].xyz() - start;
        // Start (1,2,0) and along (-4,0,0) give 4 / 16 = 0.25, so the candidate is (0,2,0).
        const f32 share = static_cast<f32>(-dot(along, start) / dot(along, along));
        if (share >= 0 && share <= 1) {
            const Vec3 candidate = start + along * share;
            // The first candidate must replace the foot on the plane, which would win each
            // comparison of lengths although it lies outside.
            if (!is_on_edge || length(candidate) < length(out)) {
                out = candidate;
            }
            is_on_edge = true;
        }
    }
    // Beyond a corner, the line of one edge may still offer a point that is farther away.
    const Vec3 corner = nearest_vertex(vertices);
    if (!is_on_edge || length(corner) < length(out)) {
        out = corner;
    }
}

}  // namespace title
