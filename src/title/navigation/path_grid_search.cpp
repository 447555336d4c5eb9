// Finds the way over a grid of cells and straightens it.
#include "title/navigation/path_grid_search.h"

#include "title/maths/scalar_math.h"
#include "title/navigation/path_grid.h"

namespace title {

/// The side neighbour from which a cell was reached, by the costs; -1: none.
static s32 cell_before(const PathGrid& grid, s32 cell) {
    const s32 size = grid.size, column = cell % size, row = cell / size;
    const PathCell& here = grid.cells[cell];
    // What the cell before must have cost: a cell of cost 12 that takes 3 to enter was reached
    // from one of cost 9.
    const u16 cost = static_cast<u16>(here.cost - (here.flags & PathCell::entering_cost));
    const struct {
        bool is_inside;
        s32 cell;
    } neighbours[] = {
        {column > 0, cell - 1}, {column + 1 < size, cell + 1}, {row > 0, cell - size}, {row + 1 < size, cell + size}};
    // The first match wins, so equal ways are settled in the order of the list. is_inside has to
    // be tested first: at column 0, cell - 1 would be the end of the row above.
    for (const auto& neighbour : neighbours) {
        if (neighbour.is_inside && grid.cells[neighbour.cell].cost == cost) {
            return neighbour.cell;
        }
    }
    return -1;
}

// Needs a filled grid, as it follows the costs back from the cell to the start. The first walk
// only counts, so nothing is written when there is no way or it is too long; the second writes
// from the back, which puts the start first.
GUEST_FUNCTION(sub_00079060, path_grid_find_path);
s32 path_grid_find_path(Ptr<PathGrid> grid, s32 cell, Ptr<s32> path, u16 limit) {
    if (limit == 0 || cell < 0 || cell >= grid->size * grid->size) {
        return 0;
    }
    // The start itself is given twice, so any path found has at least two entries.
    if (cell == grid->start_cell) {
        path[0] = path[1] = cell;
        return 2;
    }
    s32 count = 1;
    for (s32 i = cell; i != grid->start_cell; ++count) {
        i = cell_before(*grid, i);
        // The limit is the largest number of cells allowed: with 3, a path of three cells passes
        // and one of four gives 0.
        if (i < 0 || count == limit) {
            return 0;
        }
    }
    for (s32 i = count - 1; i >= 0; --i) {
        path[i] = cell;
        cell = cell_before(*grid, cell);
    }
    return count;
}

// From each kept cell it tries the farthest one first and comes nearer until the line is clear.
// From entry 0 of a long path that is entry 11, then 10, and so on.
GUEST_FUNCTION(sub_00078FB0, path_grid_shorten_path);
s32 path_grid_shorten_path(Ptr<PathGrid> grid, Ptr<s32> path, s32 count) {
    constexpr s32 longest_line = 11;  // cells of the path that a line may skip to
    if (count <= 0) {
        return 0;
    }
    const s32 last = count - 1;
    s32 kept = 1;  // never more than were looked at, so the list can be shortened in place
    s32 current = 0;
    do {
        s32 next = std::min(current + longest_line, last);
        // The very next entry is taken without a test, so the loop always gets on.
        while (next > current + 1 && !path_grid_line_is_clear(grid, path[current], path[next])) {
            --next;
        }
        path[kept++] = path[next];
        current = next;
    } while (current < last);
    return kept;
}

GUEST_FUNCTION(sub_00078EB0, path_grid_line_is_clear);
bool path_grid_line_is_clear(Ptr<PathGrid> grid, s32 from, s32 to) {
    constexpr f32 samples_per_cell = 5;
    const s32 size = grid->size, column = from % size, row = from / size;
    const f32 columns = static_cast<f32>(to % size - column), rows = static_cast<f32>(to / size - row);
    // From (0, 0) to (3, 4) the length is 5, which makes 25 samples. For one and the same cell
    // there are none, and the line counts as clear.
    const s32 count = static_cast<s32>(samples_per_cell * math_square_root(columns * columns + rows * rows));
    const f32 step = 1 / static_cast<f32>(count);
    f32 t = 0;
    for (s32 i = 0; i < count; ++i) {
        t += step;
        // Adding a half before cutting off the fraction picks the nearest cell: 0.6 becomes 1.
        const s32 x = static_cast<s32>(static_cast<f32>(column) + columns * t + 0.5f);
        const s32 y = static_cast<s32>(static_cast<f32>(row) + rows * t + 0.5f);
        if (!(grid->cells[x + size * y].flags & PathCell::open)) {
            return false;
        }
    }
    return true;
}

}  // namespace title
