// Computes the shortest push that frees a box from a triangle or from another box.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Box near a moving body, and how far it has to be parted from it. More may follow.
struct ColliderBox {
    Mat4 world;
    Vec3 half_extents;
    u8 unknown_76[4];
    Vec3 push_out;  // shortest way that parts this box from the one that runs into it, in the other box's frame
};
static_assert(offsetof(ColliderBox, push_out) == 80);

/// Writes the shortest way that parts a triangle from a box into the hit; false when they are already apart.
bool collision_push_out_triangle(const Mat4& box_in_model, const Vec3 (&corners)[8], CollisionHit& hit);

/// Writes the shortest way that parts another box from a box into its record; false when they are already apart.
bool collision_push_out_box(const Mat4& box, const Vec3& half_extents, Ptr<ColliderBox> collider);

}  // namespace title
