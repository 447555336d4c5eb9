// Grids of cells on which ways are searched, and the cost of reaching each cell.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a square grid of odd width with its middle noted and hands the width used back; 0 without memory.
inline constexpr Original<Ptr<PathGrid>(u8& width)> path_grid_create_centred{0x00077ED0};

/// Makes a square grid of the given width; 0 without memory.
inline constexpr Original<Ptr<PathGrid>(u8 width)> path_grid_create{0x00077F30};

/// Frees a grid and its cells.
inline constexpr Original<void(Ptr<PathGrid> grid)> path_grid_release{0x00077F70};

/// Gives every reachable cell its least cost from one cell over side neighbours; false when that cell is not walkable.
inline constexpr Original<bool(Ptr<PathGrid> grid, u8 column, u8 row)> path_grid_fill_four_way{0x00077F90};

/// Gives every reachable cell its least cost from one cell over side and corner neighbours; false when that cell is not
/// walkable.
inline constexpr Original<bool(Ptr<PathGrid> grid, u8 column, u8 row)> path_grid_fill_eight_way{0x000784F0};

}  // namespace title
