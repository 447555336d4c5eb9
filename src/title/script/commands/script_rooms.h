// Lets scripts switch rooms, move objects between them, work their doors and load navigation grids.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Loads the navigation grids of the named file into the level.
void script_nav_grid_load(Ptr<char> file_name);

/// Registers an object as a moving obstacle of the named navigation grid.
void script_nav_grid_add_obstacle(Ptr<char> grid_name, Ptr<NamedObject> object, s32 value);

/// Activates the named room.
void script_room_activate(Ptr<RoomRecord> room);

/// Deactivates the named room.
void script_room_deactivate(Ptr<RoomRecord> room);

/// Waits until the resources of the named room are loaded.
bool script_room_wait_ready(Ptr<RoomRecord> room);

/// Deactivates every room of the level in table order.
void script_rooms_deactivate_all();

/// Hangs an object's frame under the named room, keeping its place in the world.
void script_object_move_to_room(Ptr<NamedObject> object, Ptr<RoomRecord> room);

/// Locks (non-zero) or unlocks the doors between two named rooms.
void script_door_lock(Ptr<RoomRecord> first, Ptr<RoomRecord> second, bool is_locked);

/// Opens the door between two named rooms with the given swing.
void script_door_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second, f32 swing);

/// Closes the door between two named rooms.
void script_door_close(Ptr<RoomRecord> first, Ptr<RoomRecord> second);

}  // namespace title
