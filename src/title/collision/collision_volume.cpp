// Boxes and spheres against all triangles of a tree.
#include "title/collision/collision_volume.h"

#include "title/collision/box_triangle_overlap.h"
#include "title/collision/collision_push_out.h"
#include "title/collision/collision_query.h"
#include "title/collision/collision_shape.h"
#include "title/collision/collision_tree.h"

namespace title {

namespace {

/// Walks the nodes whose boxes lie within reach of a point, and gives their triangles to a test, which returns whether
/// it touches them.
template <class Test>
struct VolumeWalk {
    // The centre of the volume in the space of the tree, like the boxes and vertices it is
    // compared with. The members refer to the caller's values, so a walk must not outlive them.
    const Vec3& centre;
    // How far the volume may extend from its centre along each axis. It serves only to skip nodes;
    // the test decides about triangles.
    const Vec3& reach;
    const Vec3* vertices;
    // Takes the corners of a hit out of the tree's space, just before the hit is added.
    const Mat4& model_matrix;
    // Called with the hit, and with a flag that it may clear to have a touched triangle counted
    // but not added.
    const Test& touches;

    bool is_in_reach(const CollisionNode& node) const {
        const Vec3 place = centre - node.centre, &half = node.half_extents;
        // Boxes that just touch are near: at distance 5 with a reach of 1 and a half extent of 4,
        // 5 - 1 > 4 is false. Being apart on one axis is enough to skip a node.
        const auto is_near = [](f32 at, f32 within, f32 size) { return !(at - within > size || -size > at + within); };
        return is_near(place.x, reach.x, half.x) && is_near(place.y, reach.y, half.y) &&
               is_near(place.z, reach.z, half.z);
    }

    bool walk(const CollisionNode& node) const {
        // A stopped query answers true, whether or not this walk has hit something itself.
        if (*query_is_stopped) {
            return true;
        }
        if (!is_in_reach(node)) {
            return false;
        }
        if (!node.leaf) {
            const bool is_first_hit = walk(node.children[0]);
            // The second child is walked first and the earlier result joined after it. The other
            // way round, a hit in the first child would skip the second and lose its hits.
            return walk(node.children[1]) || is_first_hit;
        }
        bool is_hit = false;
        // Holds the triangles of a packed leaf while the loop runs over them.
        CollisionTriangle buffer[packed_triangle_limit];
        for (const CollisionTriangle& triangle : collision_tree_triangles(node, buffer)) {
            // Asked again for each triangle, so a stop also takes effect in the middle of a leaf.
            if (*query_is_stopped) {
                return true;
            }
            // `|=` does not cut the evaluation short, so later triangles are still tested and
            // added after a hit.
            is_hit |= test(triangle);
        }
        return is_hit;
    }

    // Tests one triangle in the tree's space and transforms its corners only after that, when it
    // is to be added. The test must not see transformed corners.
    bool test(const CollisionTriangle& triangle) const {
        CollisionHit hit;
        for (int i = 0; i < 3; ++i) {
            hit.corners[i].xyz() = vertices[triangle.vertices[i]];
        }
        hit.surface_flags = triangle.surface;
        bool is_added = true;
        if (!touches(hit, is_added)) {
            return false;
        }
        if (is_added) {
            for (Vec4& corner : hit.corners) {
                corner.xyz() = transform(corner.xyz(), model_matrix);
                corner.w = 1;
            }
            collision_query_add_hit(hit);
        }
        // Also true for a touched triangle that was not added.
        return true;
    }
};

/// Whether the open query passes through a triangle.
bool is_left_out(const CollisionHit& triangle) {
    // One shared bit with the excluded surfaces is enough: surface 6 with an exclusion of 4 is
    // left out. The cone is asked about only when the surface has none of the bits that exempt it.
    const auto& [a, b, c] = triangle.corners;
    return (triangle.surface_flags & *query_excluded_surfaces) ||
           (!(triangle.surface_flags & *surfaces_without_cone) &&
            collision_query_is_in_cone(a.xyz(), b.xyz(), c.xyz()));
}

template <bool is_filtered>
bool walk_box(const Vec3& reach, const Mat4& box, const Vec3& half_extents, const Vec3 (&corners)[8],
              const CollisionTree& tree, Ptr<CollisionNode> node, const Mat4& model_matrix) {
    // The filter runs before the overlap test, so a triangle that is left out neither counts as
    // touched nor gets a push-out.
    const auto touches = [&](CollisionHit& hit, bool& is_added) {
        if ((is_filtered && is_left_out(hit)) || !box_triangle_overlap_world(box, half_extents, hit)) {
            return false;
        }
        // Without push-outs, every touched triangle is added. With them, the push-out decides, but
        // the triangle counts as touched in both cases.
        is_added = !*hits_get_push_out || collision_push_out_triangle(box, corners, hit);
        return true;
    };
    // A tree without a root, or any null node, is simply not hit.
    return node && VolumeWalk{box.translation(), reach, tree.vertices.get(), model_matrix, touches}.walk(*node);
}

template <bool is_filtered>
bool start_box(const Mat4& box, const Vec3& half_extents, const CollisionTree& tree, const Mat4& model_matrix) {
    Vec3 corners[8];
    collision_volume_make_corners(half_extents, corners);
    // Half the box's diagonal, which covers it however it is turned. Half extents of 1, 2 and 2
    // give a reach of 3 along each axis.
    const auto radius = static_cast<f32>(length(half_extents));
    // Brings the box into the model's space, so that the tree need not be transformed. The inverse
    // is meant for a matrix that only turns and moves; the model matrix itself is passed on for
    // the hits.
    return walk_box<is_filtered>({radius, radius, radius}, box * rigid_inverse(model_matrix), half_extents, corners,
                                 tree, tree.root, model_matrix);
}

}  // namespace

// The first four corners go around the low z side and the last four around the high one in the
// same order, so corner i + 4 lies straight across from corner i. Corner 6 is (x, y, z).
GUEST_REGISTERS(sub_0001B5D0, collision_volume_make_corners, ECX, EAX);
void collision_volume_make_corners(const Vec3& half_extents, Vec3 (&corners)[8]) {
    const auto& [x, y, z] = half_extents;
    for (int i = 0; i < 2; ++i) {
        const f32 height = i ? z : -z;
        corners[4 * i] = {-x, -y, height};
        corners[4 * i + 1] = {x, -y, height};
        corners[4 * i + 2] = {x, y, height};
        corners[4 * i + 3] = {-x, y, height};
    }
}

// Takes the box in the space that the model matrix leads to, and tests against all surfaces. The
// tree itself must not be null, though its root may be.
GUEST_FUNCTION(sub_00176EA0, collision_volume_start_box);
bool collision_volume_start_box(const Mat4& box, const Vec3& half_extents, Ptr<CollisionTree> tree,
                                const Mat4& model_matrix) {
    return start_box<false>(box, half_extents, *tree, model_matrix);
}

// Differs from `collision_volume_start_box` only in passing through triangles that the open query
// leaves out.
GUEST_FUNCTION(sub_0001BA00, collision_volume_start_filtered_box);
bool collision_volume_start_filtered_box(const Mat4& box, const Vec3& half_extents, Ptr<CollisionTree> tree,
                                         const Mat4& model_matrix) {
    return start_box<true>(box, half_extents, *tree, model_matrix);
}

// Unlike the box, the sphere is not converted: its matrix must already place it in the tree's
// space. The hit matrix is applied to the hits alone.
GUEST_FUNCTION(sub_00175430, collision_volume_start_sphere);
bool collision_volume_start_sphere(const Mat4& sphere, const Vec3& prune_extents, Ptr<CollisionTree> tree, f32 radius,
                                   const Mat4& hit_matrix) {
    return collision_volume_walk_sphere(sphere, prune_extents, tree, tree->root, radius, hit_matrix);
}

// Starts at any node and converts nothing. The box must be in the model's space, the corners must
// be those of the same half extents, and the prune extents must cover the box as it is turned
// there.
GUEST_FUNCTION(sub_00176BB0, collision_volume_walk_box);
bool collision_volume_walk_box(const Vec3& prune_extents, const Mat4& box_in_model, const Vec3& half_extents,
                               const Vec3 (&corners)[8], Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                               const Mat4& model_matrix) {
    return walk_box<false>(prune_extents, box_in_model, half_extents, corners, *tree, node, model_matrix);
}

GUEST_FUNCTION(sub_0001B6B0, collision_volume_walk_filtered_box);
bool collision_volume_walk_filtered_box(const Vec3& prune_extents, const Mat4& box_in_model, const Vec3& half_extents,
                                        const Vec3 (&corners)[8], Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                                        const Mat4& model_matrix) {
    return walk_box<true>(prune_extents, box_in_model, half_extents, corners, *tree, node, model_matrix);
}

// Uses only the position from the sphere's matrix. The prune extents should be at least the radius
// on each axis, or nodes that the sphere's rim touches are skipped. Each touched triangle is
// added, as the flag is left alone; there is no filter and no push-out.
GUEST_FUNCTION(sub_00175110, collision_volume_walk_sphere);
bool collision_volume_walk_sphere(const Mat4& sphere, const Vec3& prune_extents, Ptr<CollisionTree> tree,
                                  Ptr<CollisionNode> node, f32 radius, const Mat4& hit_matrix) {
    const Vec3& centre = sphere.translation();
    const auto touches = [&](const CollisionHit& hit, bool&) {
        const auto& [a, b, c] = hit.corners;
        return collision_shape_sphere_hits_triangle(centre, radius, a.xyz(), b.xyz(), c.xyz());
    };
    return node && VolumeWalk{centre, prune_extents, tree->vertices.get(), hit_matrix, touches}.walk(*node);
}

}  // namespace title
