// Tells actors which cells of a level they may stand in and converts between cells and positions.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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

}  // namespace title
