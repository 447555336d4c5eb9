// Reads a level's walk grids, and tells actors in which cells they may stand.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Column and row of a cell.
struct GridCell {
    s32 column;  // along x
    s32 row;     // along z
};
static_assert(sizeof(GridCell) == 8);

/// Object that blocks or stands on cells of a grid.
struct GridObstacle {
    Ptr<NamedObject> object;
    s32 value;  // only obstacles with 0 block cells
    u8 unknown_8[8];
    union {
        Mat4 carved_at;  // of what blocks cells: its world matrix when they were last marked
        Vec3 position;   // of an actor that walks on the grid; takes the matrix's first row if he blocks cells, too
    };
    u8 last_contact;  // index of the obstacle that it touched last; 255: none
    u8 unknown_81[15];
};
static_assert(sizeof(GridObstacle) == 96);

/// Cells of a level on which actors may stand.
struct NavGrid {
    enum Cell : u8 {
        open = 0x3,  // both bits set
        marked = 0x4,
        covered = 0x20,  // by an obstacle
    };

    char name[104];
    s32 columns;  // along x
    s32 rows;     // along z
    u8 unknown_112[4];
    f32 cell_size;  // edge of a cell in world units
    u8 unknown_120[8];
    Mat4 placement;         // its last row is the grid's middle
    Ptr<u16> second_layer;  // null once the file is read
    Ptr<u8> cells;          // row by row
    u8 unknown_200[8];
    Ptr<void> owned_buffer;  // freed with the grid
    u32 obstacle_count;
    Ptr<GridObstacle> obstacles;
    f32 cell_size_copy;
    f32 end_x;           // world x half a cell behind the last column
    f32 end_z;           // world z half a cell behind the last row
    f32 cells_per_unit;  // 1 / cell_size
    f32 column_offset;   // column = x * cells_per_unit + column_offset
    f32 row_offset;      // row = z * cells_per_unit + row_offset
    u8 box_count;
    Ptr<Ptr<VolumeDef>> boxes;  // static obstacles in world space
    u8 unknown_252[4];
};
static_assert(sizeof(NavGrid) == 256);

/// Head of a grid file, read into a host record.
struct NavGridFileHeader {
    u8 unknown_0[256];
    u32 grid_count;
};
static_assert(sizeof(NavGridFileHeader) == 260);

/// Grid in a grid file, read into a host record; the cells and a 16-bit value for each cell follow.
struct NavGridFileRecord {
    char name[256];  // at most 103 characters
    Mat4 placement;
    s32 rows;
    s32 columns;
    f32 cell_size;
    u8 unknown_332[20];
};
static_assert(sizeof(NavGridFileRecord) == 352);

/// Gives x and z of a cell relative to the middle of the grid.
void nav_grid_index_to_local(Ptr<NavGrid> grid, s32 index, Vec2& out);

/// Frees all grids of a level and their list.
void nav_grids_release(Ptr<LevelSlot> slot);

/// A cell and its place in rows of that width.
s32 nav_grid_cell_to_index(s32 width, const GridCell& cell);

void nav_grid_index_to_cell(s32 width, s32 index, GridCell& out);

/// Returns the first grid of that name, or null.
Ptr<NavGrid> nav_grid_find(Ptr<char> name);

/// Adds a static obstacle, up to 255.
void nav_grid_add_box(Ptr<NavGrid> grid, Ptr<VolumeDef> box);

/// Adds a moving obstacle unless the grid already has it.
void nav_grid_add_obstacle(Ptr<NavGrid> grid, Ptr<NamedObject> object, s32 value);

/// Returns the index of an object among the moving obstacles; -1 for one that is none, or without a grid.
s8 nav_grid_find_obstacle(Ptr<NavGrid> grid, Ptr<NamedObject> object);

/// Gives the world x and z of a cell's middle.
void nav_grid_cell_to_world(Ptr<NavGrid> grid, const GridCell& cell, Vec2& out);

/// Gives the cell under a world point, which may lie outside the grid.
void nav_grid_point_to_cell(Ptr<NavGrid> grid, const Vec3& point, GridCell& out);
GridCell nav_grid_cell_at(const NavGrid& grid, const Vec3& point);

/// The middle of a cell in the grid's own space.
Vec3 nav_grid_cell_middle(const NavGrid& grid, const GridCell& cell);

/// Returns the place of the cell under a world point among the grid's cells, -1 outside the grid.
s32 nav_grid_get_cell_index(Ptr<NavGrid> grid, const Vec3& point);

/// Tells whether an actor may stand at a world point.
bool nav_grid_is_open(Ptr<NavGrid> grid, const Vec3& point);

/// Forgets the grids of a level when it is set up.
void nav_grids_reset(Ptr<LevelSlot> slot);

/// Reads a grid file and adds its grids to the level being set up.
void nav_grid_load_file(Ptr<char> name);

inline constexpr Text grid_file_extension{0x203D5C, ".grd"};

}  // namespace title
