// Obstacles are stamped into the window and into the grid itself, where they stay until they have moved.
#include "title/navigation/nav_window.h"

#include <utility>

#include "title/files/file_stream.h"
#include "title/level_files/object_type_file.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/path_grid.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"

namespace title {

namespace {

/// Cells from first up to, but not including, end.
struct CellRange {
    GridCell first, end;

    // Adding one to the cell keeps the end exclusive. A range whose first and end are the same
    // cell is empty, and including that cell makes it one cell large.
    void include(const GridCell& cell) {
        first = {std::min(first.column, cell.column), std::min(first.row, cell.row)};
        end = {std::max(end.column, cell.column + 1), std::max(end.row, cell.row + 1)};
    }
    // Ranges that do not meet give an end at or before the first cell, and for_each then visits
    // nothing.
    CellRange clipped(const CellRange& other) const {
        return {{std::max(first.column, other.first.column), std::max(first.row, other.first.row)},
                {std::min(end.column, other.end.column), std::min(end.row, other.end.row)}};
    }
    template <class Visit>
    void for_each(Visit visit) const {
        for (s32 row = first.row; row < end.row; ++row) {
            for (s32 column = first.column; column < end.column; ++column) {
                visit(GridCell{column, row});
            }
        }
    }
};

CellRange cells_of(const NavGrid& grid) {
    return {{0, 0}, {grid.columns, grid.rows}};
}

// Counted in cells of the grid, not of the window, so that it can be clipped against the grid. It
// may reach past the grid's edges.
CellRange cells_of(const NavWindow& window) {
    const s32 size = static_cast<s32>(window.size);
    return {window.first, {window.first.column + size, window.first.row + size}};
}

// Does not check the cell, so callers clip their range to the grid first.
u8& grid_cell(const NavGrid& grid, const GridCell& cell) {
    return grid.cells[cell.column + cell.row * grid.columns];
}

// Takes a cell of the grid. In a window of size 5 that starts at column 10 and row 20, cell 12, 21
// is at 2 + 5 * 1 = 7. The cell must lie in the window.
PathCell& window_cell(const NavWindow& window, const GridCell& cell) {
    const s32 size = static_cast<s32>(window.size);
    return window.cells->cells[cell.column - window.first.column + size * (cell.row - window.first.row)];
}

/// What a stamp does to the cells; see nav_window_stamp_box.
struct Stamp {
    u8 clear, set, grid_test, grid_value;
};

// Takes the open bits from the cells under the owner, so that cover, which asks for them, passes
// these cells by.
constexpr Stamp protect{PathCell::open, PathCell::below_owner, 0, 0};
// Gives the protected cells their open bits back once all obstacles are stamped.
constexpr Stamp unprotect{PathCell::below_owner, PathCell::open, 0, 0};
// Closes open cells in both window and grid. The grid's value is replaced whole, so 0x3 and 0x7
// both become 0x20.
constexpr Stamp cover{PathCell::open, 0, NavGrid::open, NavGrid::covered};
// Works on the grid alone; the window gets the freed cells when nav_window_refresh next copies the
// grid.
constexpr Stamp uncover{0, 0, NavGrid::covered, NavGrid::open};

/// Stamps the cells around a rectangle that is turned and placed by a matrix.
void stamp_rectangle(const NavWindow& window, const Vec3& centre, f32 half_x, f32 half_z, const Mat4& place,
                     const Stamp& stamp) {
    const NavGrid& grid = *window.grid;
    const auto cell_at = [&](f32 x, f32 z) { return nav_grid_cell_at(grid, transform({x, 0, z}, place)); };
    const f32 left = centre.x - half_x, right = centre.x + half_x, front = centre.z - half_z, back = centre.z + half_z;
    const GridCell corner = cell_at(left, front);
    CellRange range{corner, corner};
    // Any corner can be the outermost once the rectangle is turned, so all four are needed. The
    // stamp fills the whole upright range around them: a square with half extents of 2, turned by
    // 45 degrees, reaches about 2.83 each way.
    for (const GridCell& cell : {corner, cell_at(left, back), cell_at(right, front), cell_at(right, back)}) {
        range.include(cell);
    }
    // The grid is stamped under the whole rectangle, even where that lies outside the window.
    if (stamp.grid_value) {
        range.clipped(cells_of(grid)).for_each([&](const GridCell& cell) {
            u8& value = grid_cell(grid, cell);
            if ((value & stamp.grid_test) == stamp.grid_test) {
                value = stamp.grid_value;
            }
        });
    }
    if (stamp.clear) {
        range.clipped(cells_of(window)).for_each([&](const GridCell& cell) {
            u8& flags = window_cell(window, cell).flags;
            if ((flags & stamp.clear) == stamp.clear) {
                // Unlike in the grid, only the named bits change, and the cell's other flags stay.
                flags = static_cast<u8>((flags & ~stamp.clear) | stamp.set);
            }
        });
    }
}

// The scale widens the footprint around the volume's own centre, which stays where it is.
void stamp_object(const NavWindow& window, const NamedObject& object, const Mat4& place, f32 scale,
                  const Stamp& stamp) {
    const VolumeDef& volume = object.volume;
    stamp_rectangle(window, volume.centre, volume.half_extents.x * scale, volume.half_extents.z * scale, place, stamp);
}

// The centre is zero because the box's place comes entirely from volume_place.
void stamp_box(const NavWindow& window, const VolumeDef& box, const Stamp& stamp) {
    stamp_rectangle(window, {}, box.half_extents.x, box.half_extents.z, volume_place(box), stamp);
}

// Protecting and unprotecting both come through here with the same matrix and a scale of 1, so
// they reach the same cells. Without an owner or its frame, nothing is protected.
void stamp_owner(const NavWindow& window, const Stamp& stamp) {
    if (window.owner && window.owner->frame) {
        stamp_object(window, *window.owner, scene_frame_world(window.owner->frame), 1, stamp);
    }
}

// Leaves out the owner, obstacles with a value other than 0, and objects that are hidden or not
// placed. The object and its frame are tested before they are used, as either may be null.
bool blocks(const GridObstacle& obstacle, const NavWindow& window) {
    const Ptr<NamedObject> object = obstacle.object;
    return object && object != window.owner && obstacle.value == 0 && object->frame &&
           !object->frame->is(SceneFrame::hidden) && object->flags & NamedObject::placed;
}

void carve_obstacle(const NavWindow& window, GridObstacle& obstacle) {
    constexpr f32 scale = 1.5f;  // keeps actors at a distance
    const Mat4& place = scene_frame_world(obstacle.object->frame);
    if (distance_squared(obstacle.carved_at.translation(), place.translation()) > 0) {
        // Keeps the old matrix, as it is needed to find the cells that were covered from there.
        Mat4 before = std::exchange(obstacle.carved_at, place);
        // An actor's position shares memory with the matrix's first row. It is put back after the
        // new matrix has overwritten it, and the old matrix gets its first axis anew from the
        // other two.
        if (obstacle.object->kind == NamedObject::actor) {
            obstacle.position = before.axis(0);
            before.axis(0) = cross(before.axis(1), before.axis(2));
        }
        // Uses the same scale as the covering did, to find the same cells. It must come before the
        // new cover, or it would reopen cells that both places share.
        stamp_object(window, *obstacle.object, before, scale, uncover);
    }
    // Done even without a move, since the uncovering of another obstacle may have reopened shared
    // cells in the grid.
    stamp_object(window, *obstacle.object, place, scale, cover);
}

}  // namespace

// Does not set the grid, which the window needs before it can be refreshed.
GUEST_FUNCTION(sub_00052690, nav_window_create);
void nav_window_create(NavWindow& window, s32 size, u32, Ptr<NamedObject> owner) {
    constexpr s32 greatest_size = 25;
    // An odd size gives the window a middle cell: 0 becomes 1, 10 becomes 11 and 24 becomes 25.
    // The limit is odd itself, so setting the lowest bit cannot exceed it.
    u8 odd_size = static_cast<u8>(std::clamp(size, 1, greatest_size) | 1);
    window.owner = owner;
    window.cells = path_grid_create_centred(odd_size);
    window.size = odd_size;
}

GUEST_FUNCTION(sub_000526E0, nav_window_release);
void nav_window_release(NavWindow& window) {
    path_grid_release(window.cells);
}

GUEST_FUNCTION(sub_00053440, nav_window_refresh);
void nav_window_refresh(NavWindow& window, const GridCell& centre) {
    // With size 5 around column 10, half is 2 and the window runs from column 8 to 12, both
    // included. These bounds are set even when the window has no cells.
    const s32 half = static_cast<s32>(window.size / 2);
    window.centre = centre;
    window.first = {centre.column - half, centre.row - half};
    window.last = {centre.column + half, centre.row + half};
    if (!window.cells) {
        return;
    }
    constexpr PathCell closed{0xFFFF, 0, 0};
    // Closes everything first, so that cells past the grid's edge, which the copy below does not
    // reach, stay closed.
    std::ranges::fill(items(window.cells->cells, window.size * window.size), closed);
    const NavGrid& grid = *window.grid;
    cells_of(window).clipped(cells_of(grid)).for_each([&](const GridCell& cell) {
        const u8 value = grid_cell(grid, cell);
        // Cells that are covered in the grid lack the open bits and stay closed here, too.
        if ((value & NavGrid::open) == NavGrid::open) {
            constexpr u8 usual_cost = 1, marked_cost = 4;
            window_cell(window, cell).flags = PathCell::open | (value & NavGrid::marked ? marked_cost : usual_cost);
        }
    });
    // Must follow the copy, which would otherwise overwrite the stamps.
    nav_window_carve(window);
}

// Needs the window's cells and grid. The owner's cells are protected before the first obstacle and
// released after the last, so that neither moving obstacles nor boxes close them in the window.
GUEST_FUNCTION(sub_000531A0, nav_window_carve);
void nav_window_carve(NavWindow& window) {
    const NavGrid& grid = *window.grid;
    stamp_owner(window, protect);
    for (GridObstacle& obstacle : items(grid.obstacles, grid.obstacle_count)) {
        if (blocks(obstacle, window)) {
            carve_obstacle(window, obstacle);
        }
    }
    // Boxes come after the moving obstacles, so cells that a moving one has just uncovered are
    // closed again where a box lies. They get no extra margin.
    for (const Ptr<VolumeDef> box : items(grid.boxes, grid.box_count)) {
        if (box) {
            stamp_box(window, *box, cover);
        }
    }
    stamp_owner(window, unprotect);
}

// The object must have a frame, which is not checked here.
GUEST_FUNCTION(sub_00052E60, nav_window_stamp_object);
void nav_window_stamp_object(NavWindow& window, Ptr<NamedObject> object, u8 clear, u8 set, u8 grid_test, u8 grid_value,
                             f32 scale) {
    stamp_object(window, *object, scene_frame_world(object->frame), scale, {clear, set, grid_test, grid_value});
}

GUEST_FUNCTION(sub_00052AA0, nav_window_stamp_box);
void nav_window_stamp_box(NavWindow& window, Ptr<VolumeDef> box, u8 clear, u8 set, u8 grid_test, u8 grid_value) {
    stamp_box(window, *box, {clear, set, grid_test, grid_value});
}

GUEST_FUNCTION(sub_00052870, nav_window_cell_to_world);
void nav_window_cell_to_world(const NavWindow& window, const GridCell& cell, Vec2& out) {
    const NavGrid& grid = *window.grid;
    // Window cells count from the window's first cell, so that is added to get the cell of the
    // grid. The whole placement matrix is applied, where nav_grid_cell_to_world adds only its
    // translation.
    const GridCell in_grid{window.first.column + cell.column, window.first.row + cell.row};
    const Vec3 place = transform(nav_grid_cell_middle(grid, in_grid), grid.placement);
    out = {place.x, place.z};
}

GUEST_FUNCTION(sub_00053550, nav_window_point_to_cell);
void nav_window_point_to_cell(const NavWindow& window, const Vec3& point, GridCell& out) {
    const GridCell cell = nav_grid_cell_at(*window.grid, point);
    // If the window starts at column 8, a point in grid column 11 gives 3 and one in column 5
    // gives -3. Callers must check for 0 to size - 1 before they use the result as a cell.
    out = {cell.column - window.first.column, cell.row - window.first.row};
}

}  // namespace title
