// Grids lie flat, along the axes of the world, around the point where they are placed.
#include "title/navigation/nav_grid.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "title/files/file_stream.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"
#include "title/system/released.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr f32 half = 0.5f;

// Cell numbers worked out from a point are not clamped, so this test has to come before they are
// used to reach into the cells.
bool holds(const NavGrid& grid, const GridCell& cell) {
    return cell.column >= 0 && cell.column < grid.columns && cell.row >= 0 && cell.row < grid.rows;
}

/// Grids outlive what stands on them.
const Holder obstacles{[] {
    // Goes through the grids of all slots in use, not just the current one. nav_window_carve
    // passes over null entries in both lists.
    for (const LevelSlot& slot : level_slots.first(*level_slot_count)) {
        for (const Ptr<NavGrid> grid : items(slot.grids, slot.grid_count)) {
            forget_released_in_block(grid->obstacles);
            forget_released_in_block(grid->boxes);
        }
    }
}};

// ---- Grid files ----

/// A grid file that is being read. Grids without cells are left out; what is cut off ends the reading.
class GridFile {
  public:
    explicit GridFile(Ptr<char> name)
        : stream_(file_stream_open(GuestText(std::string(name.get()) + grid_file_extension.get()))) {}
    // The stream is null when the file could not be opened, and then there is nothing to close.
    ~GridFile() {
        if (stream_) {
            file_stream_close(stream_);
        }
    }
    // A copy would close the same stream a second time.
    GridFile(const GridFile&) = delete;
    GridFile& operator=(const GridFile&) = delete;

    /// Adds the file's grids to the list; false when it is missing or damaged.
    bool read_grids(std::vector<Ptr<NavGrid>>& grids) {
        const GuestLocal<NavGridFileHeader> header;
        if (!stream_ || !read(header, sizeof(*header))) {
            return false;
        }
        for (u32 i = 0; i < header->grid_count; ++i) {
            const Ptr<NavGrid> grid = heap_new<NavGrid>();
            if (!grid) {
                return false;
            }
            // The grid joins the list before its body is read, so that after a failure the caller
            // finds the half-read grid there too and can release it.
            grids.push_back(grid);
            if (!read_grid(*grid)) {
                return false;
            }
            // read_grid has already skipped this grid's data, so the next record can be read.
            // Nothing but the grid itself was allocated, and its name must be printed before it is
            // freed.
            if (!grid->cells) {
                std::fprintf(stderr, "[NAVIGATION] the grid %s has no cells, and is left out\n", grid->name);
                heap_free(grid);
                grids.pop_back();
            }
        }
        return true;
    }

  private:
    // A short read counts as a failure, so a file that is cut off is noticed at the first
    // incomplete piece.
    bool read(Ptr<void> buffer, u32 size) { return file_stream_read(stream_, buffer, size) == size; }

    bool read_grid(NavGrid& grid) {
        const GuestLocal<NavGridFileRecord> record;
        // Negative counts have to go before the casts below, which would turn them into huge
        // positive ones.
        if (!read(record, sizeof(*record)) || record->rows < 0 || record->columns < 0) {
            return false;
        }
        // Multiplied in 64 bits, because 65536 rows of 65536 columns would give 0 in 32 bits. Each
        // cell takes a byte of the file, so a count above the file's size must be wrong; the check
        // also makes the later cast to 32 bits lossless.
        const u64 cell_count = u64{static_cast<u32>(record->rows)} * static_cast<u32>(record->columns);
        const u32 size = file_stream_get_size(stream_);
        if (cell_count > size) {
            return false;
        }
        std::copy_n(record->name, sizeof(grid.name) - 1, grid.name);
        grid.rows = record->rows;
        grid.columns = record->columns;
        grid.cell_size = record->cell_size;
        grid.placement = record->placement;
        const u32 count = static_cast<u32>(cell_count), second_layer_size = count * sizeof(u16);  // nothing uses that
        // Written as a negation so that a NaN is caught as well as zero and negative sizes; derive
        // divides by the size. The seek passes both layers, for example 200 + 400 bytes for 10
        // rows of 20, and the null cells tell read_grids to drop the grid.
        if (count == 0 || !(record->cell_size > 0)) {
            file_stream_seek(stream_, static_cast<s32>(count + second_layer_size), from_position);
            return true;
        }
        derive(grid);
        grid.cells = heap_new<u8>(count);
        if (!grid.cells || !read(grid.cells, count)) {
            return false;
        }
        // Passes the 16-bit values, so that the stream stands at the next grid's record.
        file_stream_seek(stream_, static_cast<s32>(second_layer_size), from_position);
        return true;
    }

    // Fills in the values that follow from size, counts and middle. With 4 columns of size 2
    // around x = 10, the cells span 6 to 14 and end_x is 2 * 5 * 0.5 + 10 = 15. column_offset is
    // 1.75 - 5 = -3.25, which puts the middle of the first column, x = 7, at 0.25.
    // nav_grid_cell_at gets 0 there, so the two formulas are not interchangeable.
    static void derive(NavGrid& grid) {
        const Vec3& middle = grid.placement.translation();
        const f32 size = grid.cell_size, columns = static_cast<f32>(grid.columns), rows = static_cast<f32>(grid.rows);
        grid.cell_size_copy = size;
        grid.end_x = size * (columns + 1) * half + middle.x;
        grid.end_z = (rows + 1) * size * half + middle.z;
        grid.cells_per_unit = 1 / size;
        grid.column_offset = (columns - half) * half - grid.cells_per_unit * middle.x;
        grid.row_offset = half * (rows - half) - middle.z * grid.cells_per_unit;
    }

    Ptr<FileStream> stream_;
};

// Deals with the walkers on the grid first, while the grid and its arrays still exist. The grid
// goes last, since the pointers to its arrays are read from it.
void release(Ptr<NavGrid> grid) {
    walker_table_release_on(grid);
    heap_free(grid->obstacles);
    heap_free(grid->boxes);
    heap_free(grid->owned_buffer);
    heap_free(grid->cells);
    heap_free(grid->second_layer);
    heap_free(grid);
}

/// Makes room for one more element and returns it; null when there is no memory.
template <class Element>
Ptr<Element> append(Ptr<Element>& list, u32 count) {
    // The caller's pointer is replaced only on success, so a failure leaves the old list in use.
    // The block may move, which makes earlier pointers to elements invalid. Raising the count is
    // left to the caller.
    const auto longer = heap_resize(list, (count + 1) * sizeof(Element)).template as<Element>();
    if (!longer) {
        return nullptr;
    }
    list = longer;
    return list + count;
}

}  // namespace

// Adds all of the file's grids or none. They gather in a local list first, so a damaged file never
// leaves part of its grids in the slot.
GUEST_FUNCTION(sub_00053590, nav_grid_load_file);
void nav_grid_load_file(Ptr<char> name) {
    LevelSlot& slot = **current_level_slot;
    std::vector<Ptr<NavGrid>> grids;
    if (!GridFile(name).read_grids(grids)) {
        std::fprintf(stderr, "[NAVIGATION] The grid file %s is missing or damaged\n", name.get());
        std::ranges::for_each(grids, release);
        return;
    }
    // Grids from earlier files stay in front: a slot with 3 grids that gets 2 more has 5, the new
    // ones at 3 and 4.
    const u32 count = slot.grid_count + static_cast<u32>(grids.size());
    const auto list = heap_resize(slot.grids, count * sizeof(Ptr<NavGrid>)).as<Ptr<NavGrid>>();
    // The slot has not been changed yet and keeps its earlier grids; only the new ones are
    // released.
    if (!list) {
        std::ranges::for_each(grids, release);
        return;
    }
    std::ranges::copy(grids, items(list + slot.grid_count, grids.size()).begin());
    slot.grids = list;
    slot.grid_count = slot.loaded_grid_count = count;
}

// Drops the list without freeing it, so grids that the slot still owns must go through
// nav_grids_release first.
GUEST_FUNCTION(sub_00053410, nav_grids_reset);
void nav_grids_reset(Ptr<LevelSlot> slot) {
    slot->grid_count = slot->loaded_grid_count = slot->unknown_104 = 0;
    slot->grids = nullptr;
    (*current_level_slot)->unknown_108 = true;
    (*current_level_slot)->unknown_112 = -1;
}

// Clearing the count and the pointer afterwards keeps loops over the slots, such as the one in
// nav_grid_find, away from the freed grids.
GUEST_FUNCTION(sub_00052600, nav_grids_release);
void nav_grids_release(Ptr<LevelSlot> slot) {
    std::ranges::for_each(items(slot->grids, slot->grid_count), release);
    heap_free(slot->grids);
    slot->grid_count = slot->unknown_104 = 0;
    slot->grids = nullptr;
}

// Slots are searched in order, so if two levels have a grid of the same name, the one in the lower
// slot is found.
GUEST_FUNCTION(sub_00052720, nav_grid_find);
Ptr<NavGrid> nav_grid_find(Ptr<char> name) {
    for (const LevelSlot& slot : level_slots.first(*level_slot_count)) {
        for (const Ptr<NavGrid> grid : items(slot.grids, slot.grid_count)) {
            if (text_equals(grid->name, name)) {
                return grid;
            }
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_000527E0, nav_grid_add_obstacle);
void nav_grid_add_obstacle(Ptr<NavGrid> grid, Ptr<NamedObject> object, s32 value) {
    // Only the object is compared. Adding it again with another value changes nothing, and the
    // first value stays.
    if (std::ranges::count(items(grid->obstacles, grid->obstacle_count), object, &GridObstacle::object)) {
        return;
    }
    if (const Ptr<GridObstacle> obstacle = append(grid->obstacles, grid->obstacle_count)) {
        *obstacle = {.object = object, .value = value};
        // Starts from the present place, so that carve_obstacle does not take the first carving
        // for a move and uncover cells that this object never covered.
        if (object->frame) {
            obstacle->carved_at = scene_frame_world(object->frame);
        }
        if (object->kind == NamedObject::actor || value != 0) {
            // Until it tells its position. Else others would bump into it at the world's origin.
            constexpr Vec3 out_of_reach{1e6f, 0, 1e6f};
            obstacle->position = out_of_reach;
        }
        // Counted only once the entry is filled in; without memory, the list and its count stay as
        // they were.
        ++grid->obstacle_count;
    }
}

s8 nav_grid_find_obstacle(Ptr<NavGrid> grid, Ptr<NamedObject> object) {
    constexpr u32 limit = 128;  // the index is one signed byte
    const auto obstacles =
        grid ? items(grid->obstacles, std::min(grid->obstacle_count, limit)) : std::span<GridObstacle>{};
    // Entries from 128 on are not searched, since 127 is the greatest index that fits the result.
    // Without a grid the span is empty, which gives -1 as well.
    const auto found = std::ranges::find(obstacles, object, &GridObstacle::object);
    return static_cast<s8>(found == obstacles.end() ? -1 : found - obstacles.begin());
}

GUEST_FUNCTION(sub_00052790, nav_grid_add_box);
void nav_grid_add_box(Ptr<NavGrid> grid, Ptr<VolumeDef> box) {
    constexpr u8 limit = 255;
    // The count is a single byte and would wrap to 0 at the next box, so further boxes are dropped
    // silently.
    if (grid->box_count == limit) {
        return;
    }
    if (const auto place = append(grid->boxes, grid->box_count)) {
        *place = box;
        ++grid->box_count;
    }
}

// ---- Cells and places. The order of the steps decides at the borders of cells. ----

GridCell nav_grid_cell_at(const NavGrid& grid, const Vec3& point) {
    // Only the translation of the placement is used, as grids are not turned. With 4 columns of
    // size 2 around x = 10, a point at x = 13 gives 1.5 + 3 * 0.5 = column 3. Points outside give
    // negative numbers or numbers past the last cell.
    const Vec3 from_middle = point - grid.placement.translation();
    const f32 cells_per_unit = 1 / grid.cell_size;
    const auto place = [&](s32 count, f32 distance) {
        return math_round_to_int((static_cast<f32>(count) * half - half) + distance * cells_per_unit);
    };
    return {place(grid.columns, from_middle.x), place(grid.rows, from_middle.z)};
}

GUEST_FUNCTION(sub_000529D0, nav_grid_point_to_cell);
void nav_grid_point_to_cell(Ptr<NavGrid> grid, const Vec3& point, GridCell& out) {
    out = nav_grid_cell_at(*grid, point);
}

GUEST_FUNCTION(sub_00053360, nav_grid_get_cell_index);
s32 nav_grid_get_cell_index(Ptr<NavGrid> grid, const Vec3& point) {
    const GridCell cell = nav_grid_cell_at(*grid, point);
    // Without the check a point beside the grid could pass for a cell of another row: in a grid 10
    // wide, column -1 of row 1 would give index 9, the end of row 0.
    return holds(*grid, cell) ? nav_grid_cell_to_index(grid->columns, cell) : -1;
}

GUEST_FUNCTION(sub_000533B0, nav_grid_is_open);
bool nav_grid_is_open(Ptr<NavGrid> grid, const Vec3& point) {
    const s32 index = nav_grid_get_cell_index(grid, point);
    // Both bits must be set: 0x7, open and marked, passes, while 0x20, covered, does not. Points
    // outside the grid count as closed.
    return index >= 0 && (grid->cells[index] & NavGrid::open) == NavGrid::open;
}

GUEST_FUNCTION(sub_00052930, nav_grid_cell_to_world);
void nav_grid_cell_to_world(Ptr<NavGrid> grid, const GridCell& cell, Vec2& out) {
    const Vec3 place = nav_grid_cell_middle(*grid, cell) + grid->placement.translation();
    out = {place.x, place.z};
}

// The reverse of nav_grid_cell_at, without the grid's translation. With 4 columns of size 2,
// column 0 lies at (0.5 - 2) * 2 = -3 and column 3 at 3. The cell is not checked against the grid.
Vec3 nav_grid_cell_middle(const NavGrid& grid, const GridCell& cell) {
    const auto place = [&](s32 number, s32 count) {
        return ((static_cast<f32>(number) + half) - static_cast<f32>(count) * half) * grid.cell_size;
    };
    return {place(cell.column, grid.columns), 0, place(cell.row, grid.rows)};
}

GUEST_FUNCTION(sub_000525A0, nav_grid_index_to_local);
void nav_grid_index_to_local(Ptr<NavGrid> grid, s32 index, Vec2& out) {
    GridCell cell;
    nav_grid_index_to_cell(grid->columns, index, cell);
    const auto place = [&](s32 number, s32 count) {
        // Gives the same places as nav_grid_cell_middle by other steps: for column 0 of 4 with
        // size 2, (3 * -0.5 + 0) * 2 = -3.
        return (static_cast<f32>(count - 1) * -half + static_cast<f32>(number)) * grid->cell_size;
    };
    out = {place(cell.column, grid->columns), place(cell.row, grid->rows)};
}

GUEST_FUNCTION(sub_000526F0, nav_grid_cell_to_index);
// In rows of 10, column 3 of row 2 has index 23. The cell must lie within the width, or the index
// belongs to another row.
s32 nav_grid_cell_to_index(s32 width, const GridCell& cell) {
    return cell.column + cell.row * width;
}

GUEST_FUNCTION(sub_00052700, nav_grid_index_to_cell);
// Splits 23 in rows of 10 into column 3 and row 2. The width must not be 0, and a negative index
// gives no valid cell.
void nav_grid_index_to_cell(s32 width, s32 index, GridCell& out) {
    out = {index % width, index / width};
}

}  // namespace title
