// Tells whether a line passes through a triangle.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Wall triangle with its normal and edges.
struct CameraTriangle {
    Ptr<Vec4> vertices;  // three; w is not read
    Vec3 normal;         // unit vector
    u8 unknown_16[4];
    /// Of the edges 0-1, 1-2 and 2-0, in the plane and pointing inwards; not unit vectors, w is not set.
    Vec4 edge_normals[3];
};
static_assert(sizeof(CameraTriangle) == 68);

/// Tells whether a segment passes through a triangle and gives the crossing point and the fraction of the segment.
bool camera_triangle_crosses_segment(const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& start, const Vec3& end,
                                     Vec4& crossing);

/// Computes the normal and the three edge normals of a triangle from its vertices.
void camera_triangle_build(CameraTriangle& triangle);

/// Tells whether a point lies over the triangle, whichever way it is wound.
bool camera_triangle_covers_point(const CameraTriangle& triangle, const Vec3& point);

/// Gives the point of the triangle that is nearest to the origin.
void camera_triangle_get_nearest(CameraTriangle& triangle, Vec3& out);

}  // namespace title
