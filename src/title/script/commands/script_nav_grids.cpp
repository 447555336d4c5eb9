// A file can hold several grids; each has a name.
#include "title/script/commands/script_nav_grids.h"

#include "title/navigation/nav_grid.h"
#include "title/objects/named_objects.h"

namespace title {

// Lets scripts load walk grids and add boxes and obstacles to them, the box going to a grid record
// and the obstacle to a grid looked up by name.
SCRIPT_COMMAND(sub_0004C1F0, script_nav_grid_add_box);
void script_nav_grid_add_box(Ptr<NavGrid> grid, Ptr<VolumeDef> box) {
    nav_grid_add_box(grid, box);
}

SCRIPT_COMMAND(sub_0004A6A0, script_nav_grid_load);
void script_nav_grid_load(Ptr<char> file_name) {
    nav_grid_load_file(file_name);
}

SCRIPT_COMMAND(sub_0004A750, script_nav_grid_add_obstacle);
void script_nav_grid_add_obstacle(Ptr<char> grid_name, Ptr<NamedObject> object, s32 value) {
    // An obstacle for a grid that is not found is dropped without a word to the script.
    if (const Ptr<NavGrid> grid = nav_grid_find(grid_name)) {
        nav_grid_add_obstacle(grid, object, value);
    }
}

}  // namespace title
