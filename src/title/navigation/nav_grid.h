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
        Vec3 position;   // of an actor that walks on the grid
    };
    u8 last_contact;  // index of the obstacle that it touched last; 255: none
    u8 unknown_81[15];
};
static_assert(sizeof(GridObstacle) == 96);

/// Cells of a level on which actors may stand.
struct NavGrid {
    char name[104];
    s32 columns;  // along x
    s32 rows;     // along z
    u8 unknown_112[4];
    f32 cell_size;  // edge of a cell in world units
    u8 unknown_120[8];
    Mat4 placement;         // its last row is the grid's middle
    Ptr<u16> second_layer;  // null once the file is read
    /// Row by row; bits 0 and 1 both set: open; bit 2: secondary mark; 0x20: covered by an obstacle.
    Ptr<u8> cells;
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

inline constexpr Ptr<char> grid_file_extension{0x203D5C};

/// Gives x and z of a linear cell index relative to the grid.
inline constexpr Original<void(Ptr<NavGrid> grid, s32 index, Vec2& out)> nav_grid_index_to_local{0x000525A0};

/// Frees every grid of the group and the list.
inline constexpr Original<void(Ptr<LevelSlot> group)> nav_grids_release{0x00052600};

/// Returns column + row x width.
inline constexpr Original<s32(s32 width, const GridCell& cell)> nav_grid_cell_to_index{0x000526F0};

/// Gives column and row of a linear index.
inline constexpr Original<void(s32 width, s32 index, GridCell& out)> nav_grid_index_to_cell{0x00052700};

/// Returns the first loaded navigation grid of that name, or 0.
inline constexpr Original<Ptr<NavGrid>(Ptr<char> name)> nav_grid_find{0x00052720};

/// Appends a static box to the grid, at most 255.
inline constexpr Original<void(Ptr<NavGrid> grid, Ptr<VolumeDef> box)> nav_grid_add_box{0x00052790};

/// Registers a moving obstacle unless the grid already holds it.
inline constexpr Original<void(Ptr<NavGrid> grid, Ptr<NamedObject> object, s32 value)> nav_grid_add_obstacle{
    0x000527E0};

/// Gives the world x and z of a cell centre.
inline constexpr Original<void(Ptr<NavGrid> grid, const GridCell& cell, Vec2& out)> nav_grid_cell_to_world{0x00052930};

/// Gives the cell of a world point without a range test.
inline constexpr Original<void(Ptr<NavGrid> grid, const Vec3& point, GridCell& out)> nav_grid_point_to_cell{0x000529D0};

/// Returns the linear index of the cell under a world point, -1 outside the grid.
inline constexpr Original<s32(Ptr<NavGrid> grid, const Vec3& point)> nav_grid_get_cell_index{0x00053360};

/// Tells whether a world point lies in an open cell of the grid.
inline constexpr Original<bool(Ptr<NavGrid> grid, const Vec3& point)> nav_grid_is_open{0x000533B0};

/// Empties the group's grid list at level set-up.
inline constexpr Original<void(Ptr<LevelSlot> group)> nav_grids_reset{0x00053410};

/// Reads a grid file and appends its grids to the level being set up.
inline constexpr Original<void(Ptr<char> name)> nav_grid_load_file{0x00053590};

}  // namespace title
