// May move a point to a fitting place on its walk grid.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// May move a point to a fitting place on its walk grid; not explained yet.
inline constexpr Original<void(Ptr<NavGrid> grid, Vec3& point)> nav_grid_settle_point{0x000A3D80};

}  // namespace title
