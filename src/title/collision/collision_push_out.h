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

inline constexpr Ptr<Vec3> tested_axis{0x36D9BC};
inline constexpr Ptr<Vec3> best_push_axis{0x36E9C8};
inline constexpr Ptr<f32> least_overlap{0x36E9D4};  // depth along the best axis

inline constexpr Ptr<const Vec3> box_axes{0x31CE34};  // 3 entries

/// Writes the shortest vector that separates box and triangle into the hit; false when they are already apart.
inline constexpr Original<bool(const Mat4& box_in_model, const Vec3 (&corners)[8], CollisionHit& hit)>
    collision_push_out_triangle{0x00175460};

/// Writes the shortest vector that separates two boxes into the collider record push_out; false when they are already
/// apart.
inline constexpr Original<bool(const Mat4& box, const Vec3& half_extents, Ptr<ColliderBox> collider)>
    collision_push_out_box{0x00175C20};

}  // namespace title
