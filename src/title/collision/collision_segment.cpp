// Segments against triangles, and against all triangles of a tree.
#include "title/collision/collision_segment.h"

#include "title/collision/collision_query.h"
#include "title/collision/collision_shape.h"
#include "title/collision/collision_tree.h"
#include "title/maths/scalar_math.h"

namespace title {

// Tests a segment against one triangle and, through SegmentWalk, against a tree of boxes with
// triangles in its leaves. Both walks skip a node whose box the segment misses. The nearest walk
// shortens the segment at every hit, while the other one takes its end from hits_are_collected and
// hands hits to collision_query_add_hit. Hit point, normal and hit record are shared by the whole
// recursion, so a later hit overwrites an earlier one.
GUEST_REGISTERS(sub_0001AA20, collision_segment_hits_triangle, EDI, ESI, EBX);
bool collision_segment_hits_triangle(const Vec3& start, const Vec3& a, const Vec3& b, const Vec3& end, const Vec3& c,
                                     Vec3* hit_point, Vec3* normal) {
    const Vec3 plane = cross(a - b, b - c);
    const Vec3 way = end - start;
    const f32 to_plane = single_dot(plane, a - start);
    // The quotient to_plane / whole is the fraction of the way at which the plane is met, so the
    // triangle can be hit from both sides: 2 of 8 and -2 of -8 both give 0.25, while 2 of -8 lies
    // before the start. A triangle without area has a zero plane and ends as a miss here.
    const f32 whole = single_dot(plane, way);
    // Where the plane lies behind the end or before the start, it is not met.
    if (whole == 0 || (to_plane > 0 && !(to_plane <= whole)) || (to_plane < 0 && !(whole <= to_plane))) {
        return false;
    }
    const Vec3 hit = way * (to_plane / whole) + start;
    const auto is_outside = [&](const Vec3& from, const Vec3& to) {
        // For a (0,0,0), b (1,0,0), c (0,1,0) the plane is (0,0,1) and this vector (0,1,0), which
        // points from edge ab towards c. A hit at y = -0.1 is thus outside, and one exactly on the
        // edge still counts.
        const Vec3 outward = cross(from - to, plane);
        return single_dot(outward, from) > single_dot(outward, hit);
    };
    if (is_outside(a, b) || is_outside(b, c) || is_outside(c, a)) {
        return false;
    }
    if (hit_point) {
        *hit_point = hit;
    }
    // Not of unit length: it is as long as twice the triangle's area.
    if (normal) {
        *normal = plane;
    }
    return true;
}

namespace {

/// What a segment is tested against, and where its hits go.
struct SegmentWalk {
    const Vec3& start;
    const Vec3* vertices;
    // Also read as the segment's end by find_all when hits are not collected.
    Vec3& hit_point;
    Vec3* normal;
    CollisionHit* hit;

    bool reaches(const CollisionNode& node, const Vec3& end) const {
        return collision_shape_segment_hits_box(start - node.centre, end - node.centre, node.half_extents, nullptr);
    }

    bool test(const CollisionTriangle& triangle, const Vec3& end) const {
        const auto& [a, b, c] = triangle.vertices;
        if (!collision_segment_hits_triangle(start, vertices[a], vertices[b], end, vertices[c], &hit_point, normal)) {
            return false;
        }
        if (hit) {
            for (int i = 0; i < 3; ++i) {
                hit->corners[i].xyz() = vertices[triangle.vertices[i]];
            }
            hit->surface_flags = triangle.surface;
        }
        return true;
    }

    bool is_left_out(const CollisionTriangle& triangle) const {
        const auto& [a, b, c] = triangle.vertices;
        return (triangle.surface & *query_excluded_surfaces) ||
               collision_query_is_in_cone(vertices[a], vertices[b], vertices[c]);
    }

    bool find_nearest(const CollisionNode& node, Vec3& end) const {
        if (!reaches(node, end)) {
            return false;
        }
        if (!node.leaf) {
            // Kept in a variable so that the second child is searched even after a hit in the
            // first, with the end already shortened.
            const bool is_first_hit = find_nearest(node.children[0], end);
            return find_nearest(node.children[1], end) || is_first_hit;
        }
        bool is_hit = false;
        CollisionTriangle buffer[packed_triangle_limit];
        for (const CollisionTriangle& triangle : collision_tree_triangles(node, buffer)) {
            if (!is_left_out(triangle) && test(triangle, end)) {
                // Later triangles must now be met at or before this point, so the last hit found
                // is the nearest.
                end = hit_point;
                is_hit = true;
            }
        }
        return is_hit;
    }

    /// A query that collects goes to the segment's end, and any other one only to the nearest hit.
    const Vec3 end_of(const Vec3& end) const { return *hits_are_collected ? end : hit_point; }

    bool find_all(const CollisionNode& node, const Vec3& end) const {
        if (!reaches(node, end)) {
            return false;
        }
        if (!node.leaf) {
            // The end is worked out anew for every child, because a hit in the first may have
            // moved hit_point.
            const bool is_first_hit = find_all(node.children[0], end_of(end));
            return find_all(node.children[1], end_of(end)) || is_first_hit;
        }
        bool is_hit = false;
        CollisionTriangle buffer[packed_triangle_limit];
        for (const CollisionTriangle& triangle : collision_tree_triangles(node, buffer)) {
            if (test(triangle, end_of(end))) {
                is_hit = true;
                if (hit) {
                    collision_query_add_hit(*hit);
                }
            }
        }
        return is_hit;
    }
};

}  // namespace

// On a hit the caller's end moves to the hit point; on a miss both stay as they were. A null node
// is a miss, and the tree is then not read.
GUEST_FUNCTION(sub_0001BAD0, collision_segment_walk_nearest);
bool collision_segment_walk_nearest(const Vec3& start, Vec3& end, Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                                    Vec3& hit_point, Vec3* normal, CollisionHit* hit) {
    return node && SegmentWalk{start, tree->vertices.get(), hit_point, normal, hit}.find_nearest(*node, end);
}

GUEST_FUNCTION(sub_00176850, collision_segment_walk_all);
bool collision_segment_walk_all(const Vec3& start, const Vec3& end, Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                                Vec3& hit_end, Vec3* normal, CollisionHit* hit) {
    return node && SegmentWalk{start, tree->vertices.get(), hit_end, normal, hit}.find_all(*node, end);
}

GUEST_FUNCTION(sub_00176B70, collision_segment_start_all);
bool collision_segment_start_all(const Vec3& start, const Vec3& end, Ptr<CollisionTree> tree, Vec3& hit_end,
                                 Vec3* normal, CollisionHit* hit) {
    // Without this, a query that does not collect would take its first end from whatever hit_end
    // held before.
    hit_end = end;
    return collision_segment_walk_all(start, end, tree, tree->root, hit_end, normal, hit);
}

}  // namespace title
