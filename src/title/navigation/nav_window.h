// Gives an actor the free cells around it, with moving and fixed obstacles carved in.
#pragma once

#include "guest/guest.h"
#include "title/navigation/nav_grid.h"
#include "title/records.h"

namespace title {

/// Square of cells around an actor, with obstacles carved in.
struct NavWindow {
    Ptr<NamedObject> owner;  // its own footprint stays open
    Ptr<NavGrid> grid;
    u32 size;  // edge in cells, odd, 1 to 25
    GridCell centre;
    GridCell first;
    GridCell last;
    Ptr<PathGrid> cells;
};
static_assert(sizeof(NavWindow) == 40);

/// Gives the window its owner and its cells for an odd size of at most 25.
inline constexpr Original<void(Ptr<NavWindow> window, s32 size, u32 unused, Ptr<NamedObject> owner)> nav_window_create{
    0x00052690};

/// Frees the window's cells.
inline constexpr Original<void(Ptr<NavWindow> window)> nav_window_release{0x000526E0};

/// Gives the world x and z of a window cell's centre.
inline constexpr Original<void(Ptr<NavWindow> window, const GridCell& cell, Vec2& out)> nav_window_cell_to_world{
    0x00052870};

/// Changes window and grid cells under a static box.
inline constexpr Original<void(Ptr<NavWindow> window, Ptr<VolumeDef> box, u8 clear, u8 set, u8 grid_test,
                               u8 grid_value)>
    nav_window_stamp_box{0x00052AA0};

/// Changes window and grid cells under an object's footprint.
inline constexpr Original<void(Ptr<NavWindow> window, Ptr<NamedObject> object, u8 clear, u8 set, u8 grid_test,
                               u8 grid_value, f32 scale)>
    nav_window_stamp_object{0x00052E60};

/// Blocks the cells under moving obstacles and static boxes, leaving the owner's footprint open.
inline constexpr Original<void(Ptr<NavWindow> window)> nav_window_carve{0x000531A0};

/// Centres the window on a cell, fills it from the grid and carves the obstacles in.
inline constexpr Original<void(Ptr<NavWindow> window, const GridCell& centre)> nav_window_refresh{0x00053440};

/// Gives the window cell of a world point without a range test.
inline constexpr Original<void(Ptr<NavWindow> window, const Vec3& point, GridCell& out)> nav_window_point_to_cell{
    0x00053550};

}  // namespace title
