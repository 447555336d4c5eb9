// Lets scripts load and show rooms, put objects into them, and bind what stands in them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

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

/// Hangs an object under the named room and remembers where it came from.
void script_object_lend_to_room(Ptr<NamedObject> object, Ptr<char> room);

/// Hangs an object under the named room and files it in that room's lists.
void script_object_file_under_room(Ptr<NamedObject> object, Ptr<RoomRecord> room);

/// Stores the named object as the special object of the current room.
void script_room_set_object(Ptr<char> name);

/// Adds a volume to the named room.
void script_room_volume_add(Ptr<VolumeDef> volume, Ptr<RoomRecord> room);

/// Enables or disables all room volumes of a name.
void script_room_volume_enable(Ptr<VolumeDef> volume, bool is_enabled);

/// Lets all parts of rooms that have this name follow an object.
void script_room_items_bind(Ptr<NamedObject> object, Ptr<char> item);

/// Lets a part of a room follow another one.
void script_room_items_pair(Ptr<char> first_item, Ptr<char> second_item);

}  // namespace title
