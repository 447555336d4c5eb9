// Tells whether two turned boxes overlap, for spells, doors and level objects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when two oriented boxes overlap or touch, the second one placed in the first one's frame.
inline constexpr Original<bool(const Vec3& reference_half_extents, const Mat4& other_to_reference,
                               const Vec3& other_half_extents)>
    oriented_box_overlap_test{0x00176330};

}  // namespace title
