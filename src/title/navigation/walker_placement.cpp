// Where a walker is on its grid, and which cells around it it can reach.
#include "title/navigation/walker_placement.h"

#include "title/navigation/path_grid.h"
#include "title/navigation/walker_record.h"

namespace title {

// Ties a walker's two world points to cells and fills the path costs that searches read. The
// window is built around the centre cell, while the costs spread from the walker's own position,
// so both setters have to run before a rebuild. The setters use cells of the whole grid, but the
// lookup here uses cells of the window.
Ptr<PathCell> walker_find_cell(Ptr<WalkerRecord> walker, const Vec3& point, GridCell& cell) {
    const NavWindow& window = walker->window;
    const s32 size = static_cast<s32>(window.size);
    nav_window_point_to_cell(window, point, cell);
    const bool is_inside = cell.column >= 0 && cell.column < size && cell.row >= 0 && cell.row < size;
    // Cells lie row by row: with a size of 25, row 2 and column 3 give index 53.
    return is_inside && window.cells ? window.cells->cells + (cell.row * size + cell.column) : nullptr;
}

GUEST_FUNCTION(sub_000A0280, walker_set_window_centre);
void walker_set_window_centre(Ptr<WalkerRecord> walker, const Vec3& point) {
    if (walker) {
        walker->window_centre = point;
        nav_grid_point_to_cell(walker->window.grid, point, walker->centre_cell);
    }
}

GUEST_FUNCTION(sub_000A02C0, walker_set_grid_position);
void walker_set_grid_position(Ptr<WalkerRecord> walker, const Vec3& point) {
    if (walker) {
        walker->position = point;
        nav_grid_point_to_cell(walker->window.grid, point, walker->cell);
    }
}

GUEST_FUNCTION(sub_000A01E0, walker_rebuild_window);
void walker_rebuild_window(Ptr<WalkerRecord> walker, u32) {
    if (!walker) {
        return;
    }
    nav_window_refresh(walker->window, walker->centre_cell);
    GridCell own;
    // The window follows its centre, so the walker's own position can fall outside it. The lookup
    // then gives null, can_search becomes false and no costs are filled.
    const Ptr<PathCell> cell = walker_find_cell(walker, walker->position, own);
    walker->can_search = cell && cell->flags & PathCell::open;
    if (walker->can_search) {
        path_grid_fill_four_way(walker->window.cells, static_cast<u8>(own.column), static_cast<u8>(own.row));
    }
}

GUEST_FUNCTION(sub_0009FF00, walker_grid_cell_is_edge);
bool walker_grid_cell_is_edge(Ptr<NavGrid> grid, const GridCell& cell) {
    constexpr u8 secondary_mark = 4;
    const bool is_within =
        cell.column > 0 && cell.column < grid->columns - 1 && cell.row > 0 && cell.row < grid->rows - 1;
    // The border test comes first, so a cell outside the grid counts as an edge and its index is
    // not used to read the cells.
    return !is_within || grid->cells[cell.row * grid->columns + cell.column] & secondary_mark;
}

GUEST_FUNCTION(sub_000A0060, walker_visit_path_points);
void walker_visit_path_points(Ptr<ActorRecord>, Ptr<NavGrid>, Ptr<CurvePath>) {}

}  // namespace title
