// Walks a model's collision tree to find the triangles that a box or sphere touches.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Writes the corners of a box in its own frame: those with the least z first, each time once around.
void collision_volume_make_corners(const Vec3& half_extents, Vec3 (&corners)[8]);

// These add the triangles of a tree that touch a box or a sphere to the open query, in the place that a matrix gives
// them. They return true when there is one, and when the query was stopped before.

bool collision_volume_start_box(const Mat4& box, const Vec3& half_extents, Ptr<CollisionTree> tree,
                                const Mat4& model_matrix);

/// Leaves out the triangles that the open query passes through.
bool collision_volume_start_filtered_box(const Mat4& box, const Vec3& half_extents, Ptr<CollisionTree> tree,
                                         const Mat4& model_matrix);

/// Looks only where the extents around the sphere's centre reach.
bool collision_volume_start_sphere(const Mat4& sphere, const Vec3& prune_extents, Ptr<CollisionTree> tree, f32 radius,
                                   const Mat4& hit_matrix);

// The same below one node.

bool collision_volume_walk_box(const Vec3& prune_extents, const Mat4& box_in_model, const Vec3& half_extents,
                               const Vec3 (&corners)[8], Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                               const Mat4& model_matrix);
bool collision_volume_walk_filtered_box(const Vec3& prune_extents, const Mat4& box_in_model, const Vec3& half_extents,
                                        const Vec3 (&corners)[8], Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                                        const Mat4& model_matrix);
bool collision_volume_walk_sphere(const Mat4& sphere, const Vec3& prune_extents, Ptr<CollisionTree> tree,
                                  Ptr<CollisionNode> node, f32 radius, const Mat4& hit_matrix);

}  // namespace title
