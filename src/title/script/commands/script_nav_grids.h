// Lets scripts load the walk grids of a level and put obstacles on them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Adds a volume as a static box to the navigation grid named by the first one.
void script_nav_grid_add_box(Ptr<NavGrid> grid, Ptr<VolumeDef> box);

/// Loads the navigation grids of the named file into the level.
void script_nav_grid_load(Ptr<char> file_name);

/// Registers an object as a moving obstacle of the named navigation grid.
void script_nav_grid_add_obstacle(Ptr<char> grid_name, Ptr<NamedObject> object, s32 value);

}  // namespace title
