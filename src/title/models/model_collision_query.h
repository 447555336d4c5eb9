// Asks what a box, sphere or line touches on one model of the level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// These ask the collision tree of an instance's model, if it is loaded and has one, and return whether something was
// hit. Boxes and spheres need an open query (collision_query.h), which gets their hits.

/// Finds what touches a box. Surfaces of the mask, which stays in force, are left out, and what the query's cone does.
bool model_collision_query_filtered_box(Ptr<ModelInstance> instance, const Mat4& box, const Vec3& half_extents,
                                        const Mat4& model_matrix, u32 excluded_surfaces);
bool model_collision_query_box(Ptr<ModelInstance> instance, const Mat4& box, const Vec3& half_extents,
                               const Mat4& model_matrix);
bool model_collision_query_sphere(Ptr<ModelInstance> instance, const Mat4& sphere, const Vec3& prune_extents,
                                  f32 radius, const Mat4& hit_matrix);

// Segments are in the model's own space.

/// Finds what a segment hits first, and ends it there.
bool model_collision_query_nearest_hit(Ptr<ModelInstance> instance, const Vec3& start, Vec3& end, Vec3& hit_point,
                                       Vec3* normal, CollisionHit* hit);

/// Finds all that a segment hits for an open query, or else what it hits first; the hit end starts as the segment's
/// end.
bool model_collision_query_segment(Ptr<ModelInstance> instance, const Vec3& start, const Vec3& end, Vec3& hit_end,
                                   Vec3* normal, CollisionHit* hit);

}  // namespace title
