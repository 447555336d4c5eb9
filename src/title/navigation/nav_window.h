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

/// Gives the window its owner and its cells; the size becomes odd and at most 25.
void nav_window_create(NavWindow& window, s32 size, u32 unused, Ptr<NamedObject> owner);

void nav_window_release(NavWindow& window);

/// Gives the world x and z of a window cell's middle.
void nav_window_cell_to_world(const NavWindow& window, const GridCell& cell, Vec2& out);

/// Change the cells under a static box or under an object's footprint. In the window, cells with all bits of `clear`
/// lose these and get those of `set`. In the grid, cells with all bits of `grid_test` become `grid_value`. 0 for
/// `clear` or `grid_value` leaves that part out.
void nav_window_stamp_box(NavWindow& window, Ptr<VolumeDef> box, u8 clear, u8 set, u8 grid_test, u8 grid_value);

void nav_window_stamp_object(NavWindow& window, Ptr<NamedObject> object, u8 clear, u8 set, u8 grid_test, u8 grid_value,
                             f32 scale);

/// Blocks the cells under all obstacles, but not those under the owner.
void nav_window_carve(NavWindow& window);

/// Centres the window on a cell of the grid, fills it from there and carves the obstacles in.
void nav_window_refresh(NavWindow& window, const GridCell& centre);

/// Gives the window cell under a world point, which may lie outside the window.
void nav_window_point_to_cell(const NavWindow& window, const Vec3& point, GridCell& out);

}  // namespace title
