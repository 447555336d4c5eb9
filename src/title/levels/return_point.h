// The place to which the player returns.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the level recorded at level start is one whose return point outlives a level change.
inline constexpr Original<bool()> return_point_is_kept{0x00024680};

/// Sets the return point.
inline constexpr Original<void(u32 point)> return_point_set{0x00024A50};

/// Returns the return point.
inline constexpr Original<u32()> return_point_get{0x00024A60};

}  // namespace title
