// Finds where a segment meets the gathered colliders.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tests a segment against the gathered colliders and fills the hit record.
inline constexpr Original<bool(const Vec3& from, const Vec3& to, GatherBuffer& buffer, SegmentHit& hit, u8 flag)>
    collider_segment_test{0x000DA940};

/// Finds the nearest gathered surface that a segment meets, if wished only surfaces facing one way.
inline constexpr Original<bool(const SegmentQuery& query, SegmentHit& hit)> collider_segment_query{0x000DACA0};

}  // namespace title
