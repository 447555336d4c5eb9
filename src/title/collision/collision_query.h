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

// The queries of a model's triangles run between begin and end. Their hits are in collision_hits until the end.

/// Opens a query, which can end at its first hit, at a number of them (0: never), and measure how to part box and
/// triangle.
void collision_query_begin(bool collect = true, u32 maximum_hits = 0, bool contact = false);
void collision_query_end();

/// Keeps a copy of a hit, or stops the query when that is all it wants to know.
void collision_query_add_hit(const CollisionHit& hit);

/// Makes the open query pass through triangles that face the direction within an angle; 0: through none.
void collision_query_set_cone(const Vec3& direction, f32 angle);

/// Whether the open query passes through a triangle for that reason.
bool collision_query_is_in_cone(const Vec3& a, const Vec3& b, const Vec3& c);

inline constexpr Ptr<b8> hits_get_push_out{0x36D9B4};  // box queries also measure how to part box and triangle
inline constexpr Ptr<b8> query_is_stopped{0x36E9DC};

inline constexpr Ptr<u32> query_excluded_surfaces{0x322D40};  // mask of surface flags that queries pass through
inline constexpr Ptr<u32> surfaces_without_cone{0x322D44};    // mask of surface flags that the cone does not leave out

inline constexpr Ptr<Ptr<CollisionHit>> collision_hits{0x36E9F0};  // of the open query
inline constexpr Ptr<u32> collision_hit_count{0x36E9F4};
inline constexpr Ptr<b8> hits_are_collected{0x36E9F8};  // else the first hit ends the query

}  // namespace title
