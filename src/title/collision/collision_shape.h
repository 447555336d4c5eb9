// Tests segments, spheres, boxes and intervals against one another.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Whether a segment that starts outside a sphere enters it, and where, when that is wanted.
bool collision_shape_segment_hits_sphere(const Vec3& start, const Vec3& end, const Vec3& centre, f32 radius,
                                         Vec3* entry);

/// Whether a segment reaches a box around the origin, and where, when that is wanted. One that starts inside does, and
/// one that starts on a face and leads inwards does not.
bool collision_shape_segment_hits_box(const Vec3& start, const Vec3& end, const Vec3& half_extents, Vec3* entry);

bool collision_shape_spheres_overlap(const Vec3& centre_a, f32 radius_a, const Vec3& centre_b, f32 radius_b);

// These see no overlap where it is less than a small margin.

bool collision_shape_intervals_overlap(f32 low_a, f32 high_a, f32 low_b, f32 high_b, f32& depth);
bool collision_shape_sphere_hits_triangle(const Vec3& centre, f32 radius, const Vec3& a, const Vec3& b, const Vec3& c);

}  // namespace title
