// What all queries of collision trees share: their limits and their hits.
#include "title/collision/collision_query.h"

#include <cstdio>

#include "title/maths/scalar_math.h"
#include "title/system/heap.h"

namespace title {

// Keeps the state of one open query at fixed addresses, so two queries can't overlap.
// collision_query_begin clears the cone and must come before collision_query_set_cone and the
// first hit. collision_query_add_hit then stores hits or raises query_is_stopped, and
// collision_query_end frees the buffer unless it is kept, so hits must be read before that.
constexpr u32 cone_option = 0x2;
constexpr u32 hits_in_chunk = 50;

constexpr Ptr<b8> hit_buffer_is_kept{0x36EA18};  // between queries; nothing in the title sets it
constexpr Ptr<u32> hit_buffer_chunks{0x36E9EC};  // of 50 hits
constexpr Ptr<u32> hit_limit{0x36D9B0};          // 0: none
constexpr Ptr<u32> query_options{0x36EA08};      // bit 1: the cone is in force

GUEST_FUNCTION(sub_00174FE0, collision_query_begin);
void collision_query_begin(bool collect, u32 maximum_hits, bool contact) {
    if (!*hit_buffer_is_kept) {
        *hit_buffer_chunks = 0;
    }
    *hits_are_collected = collect;
    *hit_limit = maximum_hits;
    *hits_get_push_out = contact;
    *query_options = 0;
    *query_is_stopped = false;
}

GUEST_FUNCTION(sub_001750B0, collision_query_end);
void collision_query_end() {
    if (!*hit_buffer_is_kept) {
        heap_free(*collision_hits);
        *collision_hits = nullptr;
    }
    *collision_hit_count = 0;
    *query_options = 0;
    *hits_are_collected = false;
}

static bool grow_buffer() {
    // Called only when the chunks are full, so this adds one whole chunk: 50 hits in 1 chunk give
    // room for 100, or 6400 bytes. If that fails, the old buffer and its hits stay in place.
    const u32 size = (*collision_hit_count + hits_in_chunk) * sizeof(CollisionHit);
    const TemporaryMemory temporary;
    const auto buffer = heap_resize_uncleared(*collision_hits, size).as<CollisionHit>();
    if (buffer) {
        *collision_hits = buffer;
        ++*hit_buffer_chunks;
    }
    return static_cast<bool>(buffer);
}

GUEST_FUNCTION(sub_00175020, collision_query_add_hit);
void collision_query_add_hit(const CollisionHit& hit) {
    const bool is_full = *collision_hit_count == *hit_buffer_chunks * hits_in_chunk;
    if (!*hits_are_collected || (is_full && !grow_buffer())) {
        *query_is_stopped = true;
        return;
    }
    (*collision_hits)[(*collision_hit_count)++] = hit;
    // The count is at least 1 here, so a limit of 0 never matches.
    if (*collision_hit_count == *hit_limit) {
        *query_is_stopped = true;
    }
}

constexpr Ptr<Vec3> cone_direction{0x36E9FC};
constexpr Ptr<f32> cone_cosine{0x36E9E8};

GUEST_FUNCTION(sub_001762C0, collision_query_set_cone);
void collision_query_set_cone(const Vec3& direction, f32 angle) {
    if (angle == 0) {
        *query_options &= ~cone_option;
        return;
    }
    *cone_direction = direction;
    *cone_cosine = static_cast<f32>(math_cosine(angle));
    *query_options |= cone_option;
}

bool collision_query_is_in_cone(const Vec3& a, const Vec3& b, const Vec3& c) {
    // The triangle's normal has length 1, so the direction must too for the product to be a
    // cosine. The order of the corners decides which way the triangle faces.
    return (*query_options & cone_option) && dot(normalised(cross(b - a, c - a)), *cone_direction) > *cone_cosine;
}

}  // namespace title
