// Computes the shortest push that frees a box from a triangle or from another box.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Writes the shortest vector that separates box and triangle into the hit; false when they are already apart.
inline constexpr Original<bool(const Mat4& box_in_model, const Vec3 (&corners)[8], CollisionHit& hit)>
    collision_push_out_triangle{0x00175460};

/// Writes the shortest vector that separates two boxes into the collider record at +80; false when they are already
/// apart.
inline constexpr Original<bool(const Mat4& box, const Vec3& half_extents, Ptr<void> collider)> collision_push_out_box{
    0x00175C20};

}  // namespace title
