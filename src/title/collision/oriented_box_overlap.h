// Tells whether two turned boxes overlap, for spells, doors and level objects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Whether two boxes overlap or touch. The matrix places the second one in the first one's frame.
bool oriented_box_overlap_test(const Vec3& half_extents, const Mat4& other_in_own, const Vec3& other_half_extents);

}  // namespace title
