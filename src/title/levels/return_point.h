// The place to which the player returns.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the level recorded at level start is one whose return point outlives a level change.
bool return_point_is_kept();

/// Sets the return point.
void return_point_set(u32 point);

/// Returns the return point.
u32 return_point_get();

}  // namespace title
