// Finds what a line hits first, or everything it hits, in a collision tree.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when a segment meets a triangle from either side; writes hit point and unnormalised normal where wanted.
bool collision_segment_hits_triangle(const Vec3& start, const Vec3& a, const Vec3& b, const Vec3& end, const Vec3& c,
                                     Vec3* hit_point, Vec3* normal);

/// Finds what a segment hits first below a node, and ends the segment there. It passes through triangles that the open
/// query leaves out.
bool collision_segment_walk_nearest(const Vec3& start, Vec3& end, Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                                    Vec3& hit_point, Vec3* normal, CollisionHit* hit);

/// Adds all that a segment hits below a node to the open query. Without one that collects, it finds what is hit first.
bool collision_segment_walk_all(const Vec3& start, const Vec3& end, Ptr<CollisionTree> tree, Ptr<CollisionNode> node,
                                Vec3& hit_end, Vec3* normal, CollisionHit* hit);

/// The same in a whole tree; the hit end is the segment's end when nothing is hit.
bool collision_segment_start_all(const Vec3& start, const Vec3& end, Ptr<CollisionTree> tree, Vec3& hit_end,
                                 Vec3* normal, CollisionHit* hit);

}  // namespace title
