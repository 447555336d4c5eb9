// Finds what a line hits first, or everything it hits, in a collision tree.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when a segment meets a triangle from either side; writes hit point and unnormalised normal where wanted.
bool collision_segment_hits_triangle(const Vec3& start, const Vec3& a, const Vec3& b, const Vec3& end, const Vec3& c,
                                     Vec3* hit_point, Vec3* normal);

/// Recursive nearest-hit query below a node; cuts the segment off at every hit.
inline constexpr Original<bool(const Vec3& start, Vec3& end, Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                               Vec3& hit_point, Vec3* normal, CollisionHit* hit)>
    collision_segment_walk_nearest{0x0001BAD0};

/// Recursive segment query below a node that adds every hit to the open query, or finds the nearest when it does not
/// collect.
inline constexpr Original<bool(const Vec3& start, const Vec3& end, Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                               Vec3& hit_end, Vec3* normal, CollisionHit* hit)>
    collision_segment_walk_all{0x00176850};

/// Copies the segment's end into the hit end and runs the segment query from the tree's root.
inline constexpr Original<bool(const Vec3& start, const Vec3& end, Ptr<CollisionTree> tree, Vec3& hit_end, Vec3* normal,
                               CollisionHit* hit)>
    collision_segment_start_all{0x00176B70};

}  // namespace title
