// Opens and closes a collision question and collects its hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// A triangle that a query has found.
struct CollisionHit {
    Vec4 corners[3];
    Vec3 push_out;      // moves the box out of the triangle, in the box's own frame; only where a query asks for it
    u32 surface_flags;  // what the triangle is made of
};
static_assert(sizeof(CollisionHit) == 64);

/// Opens a collision query with or without a hit buffer, a hit limit and push-out vectors.
inline constexpr Original<void(bool collect, u32 maximum_hits, bool contact)> collision_query_begin{0x00174FE0};

/// Stores a copy of the hit, or only stops the query when it does not collect or the limit is reached.
inline constexpr Original<void(const CollisionHit& hit)> collision_query_add_hit{0x00175020};

/// Closes the collision query and frees its hits.
inline constexpr Original<void()> collision_query_end{0x001750B0};

/// Makes the query skip triangles that face within the angle of the direction; an angle of 0 switches that off.
inline constexpr Original<void(const Vec3& direction, f32 angle)> collision_query_set_cone{0x001762C0};

}  // namespace title
