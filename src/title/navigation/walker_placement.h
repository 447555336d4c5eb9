// Keeps a walker's points on the level's walk grid and the window of cells around it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the cell of the walker's window in which a point lies, and where it is there; null outside the window.
Ptr<PathCell> walker_find_cell(Ptr<WalkerRecord> walker, const Vec3& point, GridCell& cell);

/// True for a cell on the grid's border or one with flag bit 2.
bool walker_grid_cell_is_edge(Ptr<NavGrid> grid, const GridCell& cell);

/// Maps each path point to a grid cell and keeps nothing; an empty function serves its callers.
void walker_visit_path_points(Ptr<ActorRecord> character, Ptr<NavGrid> grid, Ptr<CurvePath> path);

/// Rebuilds the walker's grid window around its centre cell and fills the path costs from the walker's own cell.
void walker_rebuild_window(Ptr<WalkerRecord> walker, u32 mode);

/// Stores the point around which the walker's grid window is built and its cell.
void walker_set_window_centre(Ptr<WalkerRecord> walker, const Vec3& point);

/// Stores the walker's own point on the grid and its cell.
void walker_set_grid_position(Ptr<WalkerRecord> walker, const Vec3& point);

}  // namespace title
