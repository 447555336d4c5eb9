// Finds the way over a grid of cells and straightens it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the straight line between two cells crosses only walkable cells.
bool path_grid_line_is_clear(Ptr<PathGrid> grid, s32 from, s32 to);

/// Drops the cells of a path that a straight line can skip and returns how many are left.
s32 path_grid_shorten_path(Ptr<PathGrid> grid, Ptr<s32> path, s32 count);

/// Writes the cells from the field's origin to a cell and returns their number, 0 when there is no path.
s32 path_grid_find_path(Ptr<PathGrid> grid, s32 cell, Ptr<s32> path, u16 limit);

}  // namespace title
