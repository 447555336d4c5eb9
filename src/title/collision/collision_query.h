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

inline constexpr Ptr<bool> a_query_has_ended{0x31CE0C};  // nobody reads it
inline constexpr Ptr<u32> hit_limit{0x36D9B0};           // 0: none
inline constexpr Ptr<bool> hits_get_push_out{0x36D9B4};  // box queries also measure how to part box and triangle
inline constexpr Ptr<bool> query_is_stopped{0x36E9DC};

/// Triangles that face the cone's direction more closely are skipped.
inline constexpr Ptr<f32> cone_cosine{0x36E9E8};

inline constexpr Ptr<u32> hit_buffer_chunks{0x36E9EC};             // of 50 hits
inline constexpr Ptr<Ptr<CollisionHit>> collision_hits{0x36E9F0};  // of the open query
inline constexpr Ptr<u32> collision_hit_count{0x36E9F4};
inline constexpr Ptr<bool> hits_are_collected{0x36E9F8};  // else the first hit ends the query
inline constexpr Ptr<Vec3> cone_direction{0x36E9FC};
inline constexpr Ptr<u32> query_options{0x36EA08};        // bit 1: the cone is in force
inline constexpr Ptr<u32> unused_query_words{0x36EA0C};   // 3 entries; only cleared
inline constexpr Ptr<bool> hit_buffer_is_kept{0x36EA18};  // between queries; nothing in the title sets it

/// Opens a collision query with or without a hit buffer, a hit limit and push-out vectors.
inline constexpr Original<void(bool collect, u32 maximum_hits, bool contact)> collision_query_begin{0x00174FE0};

/// Stores a copy of the hit, or only stops the query when it does not collect or the limit is reached.
inline constexpr Original<void(const CollisionHit& hit)> collision_query_add_hit{0x00175020};

/// Closes the collision query and frees its hits.
inline constexpr Original<void()> collision_query_end{0x001750B0};

/// Makes the query skip triangles that face within the angle of the direction; an angle of 0 switches that off.
inline constexpr Original<void(const Vec3& direction, f32 angle)> collision_query_set_cone{0x001762C0};

}  // namespace title
