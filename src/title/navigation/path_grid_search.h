// Finds the way over a grid of cells and straightens it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the straight line between two cells crosses only walkable cells.
inline constexpr Original<bool(Ptr<PathGrid> grid, s32 from, s32 to)> path_grid_line_is_clear{0x00078EB0};

/// Drops the cells of a path that a straight line can skip and returns how many are left.
inline constexpr Original<s32(Ptr<PathGrid> grid, Ptr<s32> path, s32 count)> path_grid_shorten_path{0x00078FB0};

/// Writes the cells from the field's origin to a cell and returns their number, 0 when there is no path.
inline constexpr Original<s32(Ptr<PathGrid> grid, s32 cell, Ptr<s32> path, u16 limit)> path_grid_find_path{0x00079060};

}  // namespace title
