// Keeps a walker's points on the level's walk grid and the window of cells around it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True for a cell on the grid's border or one with flag bit 2.
inline constexpr Original<bool(Ptr<NavGrid> grid, const GridCell& cell)> walker_grid_cell_is_edge{0x0009FF00};

/// Maps each path point to a grid cell and keeps nothing; an empty function serves its callers.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<NavGrid> grid, Ptr<CurvePath> path)>
    walker_visit_path_points{0x000A0060};

/// Rebuilds the walker's grid window around its centre cell and fills the path costs from the walker's own cell.
inline constexpr Original<void(Ptr<WalkerRecord> walker, u32 mode)> walker_rebuild_window{0x000A01E0};

/// Stores the point around which the walker's grid window is built and its cell.
inline constexpr Original<void(Ptr<WalkerRecord> walker, const Vec3& point)> walker_set_window_centre{0x000A0280};

/// Stores the walker's own point on the grid and its cell.
inline constexpr Original<void(Ptr<WalkerRecord> walker, const Vec3& point)> walker_set_grid_position{0x000A02C0};

}  // namespace title
