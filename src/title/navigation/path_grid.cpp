// Grids of cells on which ways are searched, and the cost of reaching each cell.
#include "title/navigation/path_grid.h"

#include <array>
#include <vector>

#include "title/system/heap.h"

namespace title {

static Ptr<PathGrid> create(u8 size, u8 middle) {
    const Ptr<PathGrid> grid = heap_new<PathGrid>();
    if (!grid) {
        return nullptr;
    }
    *grid = {.size = size, .cells = heap_new<PathCell>(size * size), .middle = middle};
    if (!grid->cells) {
        heap_free(grid);
        return nullptr;
    }
    return grid;
}

GUEST_FUNCTION(sub_00077ED0, path_grid_create_centred);
Ptr<PathGrid> path_grid_create_centred(u8& width) {
    width |= 1;
    return create(width, width / 2);
}

GUEST_FUNCTION(sub_00077F30, path_grid_create);
Ptr<PathGrid> path_grid_create(u8 width) {
    return create(width, 0);
}

GUEST_FUNCTION(sub_00077F70, path_grid_release);
void path_grid_release(Ptr<PathGrid> grid) {
    if (grid) {
        heap_free(grid->cells);
        heap_free(grid);
    }
}

namespace {

struct Step {
    s8 columns, rows;
};

constexpr Step steps[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}};
constexpr std::span<const Step> to_sides{steps, 4}, to_sides_and_corners{steps};

/// Cells that wait to be reached, by what the way to them costs. Entering a cell costs 15 at most, so 16 lists, used in
/// turn, keep them in order.
using WaitingCells = std::array<std::vector<u16>, 16>;

/// Lets the neighbours of a reached cell wait, if the way over it is the cheapest one to them so far.
void look_around(PathGrid& grid, u16 index, std::span<const Step> neighbours, std::vector<bool>& is_seen,
                 WaitingCells& waiting) {
    const s32 size = grid.size;
    PathCell* const cells = &grid.cells[0];
    for (const Step& step : neighbours) {
        const s32 x = index % size + step.columns, y = index / size + step.rows;
        if (x < 0 || x >= size || y < 0 || y >= size) {
            continue;
        }
        const u16 neighbour = static_cast<u16>(y * size + x);
        PathCell& cell = cells[neighbour];
        if (cell.flags & PathCell::reached) {
            continue;
        }
        if (!is_seen[neighbour]) {
            is_seen[neighbour] = true;
            cell.cost = 0xFFFF;
        }
        const u32 cost = cells[index].cost + (cell.flags & PathCell::entering_cost);
        if (cell.flags & PathCell::open && cost < cell.cost) {
            cell.cost = static_cast<u16>(cost);
            waiting[cost % waiting.size()].push_back(neighbour);
        }
    }
}

/// Spreads from the cheapest waiting cell until none waits. What no way leads to keeps its old cost, but for the cells
/// beside the reached ones.
bool fill(PathGrid& grid, u8 column, u8 row, std::span<const Step> neighbours) {
    const s32 size = grid.size;
    PathCell* const cells = &grid.cells[0];
    const u16 start = static_cast<u16>(row * size + column);
    if (column >= size || row >= size || !(cells[start].flags & PathCell::open)) {
        return false;
    }
    grid.start_column = column;
    grid.start_row = row;
    grid.start_cell = start;
    cells[start].cost = 0;
    cells[start].flags &= static_cast<u8>(~PathCell::reached);

    static thread_local WaitingCells waiting;
    std::vector<bool> is_seen(static_cast<u32>(size * size));
    is_seen[start] = true;
    waiting[0].push_back(start);
    for (u32 cost = 0, empty_lists = 0; empty_lists < waiting.size(); ++cost, ++empty_lists) {
        std::vector<u16>& next = waiting[cost % waiting.size()];
        while (!next.empty()) {
            empty_lists = 0;
            const u16 index = next.back();
            next.pop_back();
            if (cells[index].flags & PathCell::reached) {
                continue;
            }
            cells[index].flags |= PathCell::reached;
            look_around(grid, index, neighbours, is_seen, waiting);
        }
    }
    return true;
}

}  // namespace

GUEST_FUNCTION(sub_00077F90, path_grid_fill_four_way);
bool path_grid_fill_four_way(Ptr<PathGrid> grid, u8 column, u8 row) {
    return fill(*grid, column, row, to_sides);
}

GUEST_FUNCTION(sub_000784F0, path_grid_fill_eight_way);
bool path_grid_fill_eight_way(Ptr<PathGrid> grid, u8 column, u8 row) {
    return fill(*grid, column, row, to_sides_and_corners);
}

}  // namespace title
