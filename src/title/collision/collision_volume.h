// Walks a model's collision tree to find the triangles that a box or sphere touches.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Writes the eight corners of a box in its own frame.
inline constexpr Original<void(const Vec3& half_extents, Vec3 (&corners)[8]), Registers<ECX, EAX>>
    collision_volume_make_corners{0x0001B5D0};

/// Recursive box query below a node with cone and surface masks; true when a triangle was found or the query was
/// stopped.
inline constexpr Original<bool(const Vec3& prune_extents, const Mat4& box_in_model, const Vec3& half_extents,
                               const Vec3 (&corners)[8], Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                               const Mat4& model_matrix)>
    collision_volume_walk_filtered_box{0x0001B6B0};

/// Prepares the box in the tree's space and runs the filtered box query from the root.
inline constexpr Original<bool(const Mat4& box, const Vec3& half_extents, Ptr<CollisionTree> tree,
                               const Mat4& model_matrix)>
    collision_volume_start_filtered_box{0x0001BA00};

/// Recursive sphere query below a node; true when a triangle was found or the query was stopped.
inline constexpr Original<bool(const Mat4& sphere, const Vec3& prune_extents, Ptr<CollisionTree> tree,
                               Ptr<CollisionNode> node, f32 radius, const Mat4& hit_matrix)>
    collision_volume_walk_sphere{0x00175110};

/// Runs the sphere query from the tree's root and returns its answer.
inline constexpr Original<bool(const Mat4& sphere, const Vec3& prune_extents, Ptr<CollisionTree> tree, f32 radius,
                               const Mat4& hit_matrix)>
    collision_volume_start_sphere{0x00175430};

/// Recursive box query below a node without filters; true when a triangle was found or the query was stopped.
inline constexpr Original<bool(const Vec3& prune_extents, const Mat4& box_in_model, const Vec3& half_extents,
                               const Vec3 (&corners)[8], Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                               const Mat4& model_matrix)>
    collision_volume_walk_box{0x00176BB0};

/// Prepares the box in the tree's space and runs the plain box query from the root.
inline constexpr Original<bool(const Mat4& box, const Vec3& half_extents, Ptr<CollisionTree> tree,
                               const Mat4& model_matrix)>
    collision_volume_start_box{0x00176EA0};

}  // namespace title
