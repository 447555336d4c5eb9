// Tells whether a box touches a triangle, for the box queries of levels and models.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when a plane meets a box centred at the origin.
bool box_triangle_overlap_plane(const Vec3& normal, const Vec3& half_extents, f32 offset);

/// True when an oriented box and a triangle overlap or touch. The box's rows are its unit axes and its centre.
bool box_triangle_overlap_world(const Mat4& box, const Vec3& half_extents, const CollisionHit& triangle);

/// The same test, as the queries of models call it.
bool box_triangle_overlap_model(const Mat4& box, const CollisionHit& triangle, const Vec3& half_extents);

}  // namespace title
