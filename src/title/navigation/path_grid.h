// Grids of cells on which ways are searched, and the cost of reaching each cell.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Cell of a PathGrid.
struct PathCell {
    enum Flag : u8 {
        entering_cost = 0xF,  // these four bits are a number
        open = 0x10,
        below_owner = 0x20,
        reached = 0x40,
    };

    u16 cost;  // least cost from start_cell; 0xFFFF until the search has reached the cell
    u8 flags;
    u8 unknown_3;
};
static_assert(sizeof(PathCell) == 4);

/// Square of cells on which ways are searched.
struct PathGrid {
    u8 size;              // edge in cells
    Ptr<PathCell> cells;  // row by row
    u8 middle;            // size / 2; 0 in a grid made by path_grid_create
    u8 start_column;
    u8 start_row;
    u16 start_cell;  // where the costs are 0 and every path begins
    u8 unknown_14[2];
};
static_assert(sizeof(PathGrid) == 16);

/// Makes a square grid of odd width with its middle noted and hands the width used back; 0 without memory.
Ptr<PathGrid> path_grid_create_centred(u8& width);

/// Makes a square grid of the given width; 0 without memory.
Ptr<PathGrid> path_grid_create(u8 width);

/// Frees a grid and its cells.
void path_grid_release(Ptr<PathGrid> grid);

/// Gives every reachable cell its least cost from one cell over side neighbours; false when that cell is not walkable.
bool path_grid_fill_four_way(Ptr<PathGrid> grid, u8 column, u8 row);

/// Gives every reachable cell its least cost from one cell over side and corner neighbours; false when that cell is not
/// walkable.
bool path_grid_fill_eight_way(Ptr<PathGrid> grid, u8 column, u8 row);

}  // namespace title
