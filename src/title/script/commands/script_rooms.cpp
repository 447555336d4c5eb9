// A door is named by the two rooms that it joins.
#include "title/script/commands/script_rooms.h"

#include "title/navigation/nav_grid.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/script/commands/script_places.h"

namespace title {

SCRIPT_COMMAND(sub_0004AB60, script_room_activate);
void script_room_activate(Ptr<RoomRecord> room) {
    room_activate(room);
}

SCRIPT_COMMAND(sub_0004AB80, script_room_deactivate);
void script_room_deactivate(Ptr<RoomRecord> room) {
    room_deactivate(room);
}

SCRIPT_COMMAND(sub_0004ABC0, script_rooms_deactivate_all);
void script_rooms_deactivate_all() {
    room_table_deactivate_all();
}

SCRIPT_COMMAND(sub_0004ABA0, script_room_wait_ready);
bool script_room_wait_ready(Ptr<RoomRecord> room) {
    return room_is_ready(room);
}

SCRIPT_COMMAND(sub_0004ADF0, script_object_move_to_room);
void script_object_move_to_room(Ptr<NamedObject> object, Ptr<RoomRecord> room) {
    if (object->frame) {
        script_frame_move_to_room(object->frame, room);
    }
}

SCRIPT_COMMAND(sub_0004B110, script_door_lock);
void script_door_lock(Ptr<RoomRecord> first, Ptr<RoomRecord> second, bool is_locked) {
    door_link_set_disabled(first, second, is_locked);
}

SCRIPT_COMMAND(sub_0004B170, script_door_open);
void script_door_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second, f32 swing) {
    door_link_open(first, second, swing);
}

SCRIPT_COMMAND(sub_0004B1B0, script_door_close);
void script_door_close(Ptr<RoomRecord> first, Ptr<RoomRecord> second) {
    door_link_start_closing(first, second);
}

SCRIPT_COMMAND(sub_0004A6A0, script_nav_grid_load);
void script_nav_grid_load(Ptr<char> file_name) {
    nav_grid_load_file(file_name);
}

SCRIPT_COMMAND(sub_0004A750, script_nav_grid_add_obstacle);
void script_nav_grid_add_obstacle(Ptr<char> grid_name, Ptr<NamedObject> object, s32 value) {
    if (const Ptr<NavGrid> grid = nav_grid_find(grid_name)) {
        nav_grid_add_obstacle(grid, object, value);
    }
}

}  // namespace title
