// Finds what some levels keep an eye on, once at their start.
#include "title/actors/level_object_slots.h"

#include "title/navigation/nav_grid.h"
#include "title/objects/named_objects.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/room_table.h"
#include "title/system/game_state.h"

namespace title {

static void close_cell(Ptr<NavGrid> grid, s32 cell) {
    if (grid && grid->cells && cell < grid->columns * grid->rows) {
        grid->cells[cell] = 0;
    }
}

GUEST_FUNCTION(sub_00056AD0, level_object_slots_fill);
void level_object_slots_fill() {
    *level_volume = entity_volume_find(Text{0x20438C, "level volume"});
    if (*level_volume) {
        (*level_volume)->is_enabled = false;
    }
    *probe_ignored_instance =
        *current_level == Level::bounce_lesson ? room_table_find_instance(see_through_part_name) : nullptr;
    if (*current_level == Level::light_lesson) {
        constexpr Text ferry_grid_name{0x20434C, "grid 9"};  // one of its cells is closed at the start
        close_cell(nav_grid_find(ferry_grid_name), 142);
        *ferry_trigger = named_object_find(Text{0x20433C, "trigger"});
    }
}

}  // namespace title
