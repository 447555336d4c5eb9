// Lets scripts lock, open and close the doors between rooms, and wait until one is open.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Waits until a door between two named rooms is open.
bool script_door_wait_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second);

/// Locks (non-zero) or unlocks the doors between two named rooms.
void script_door_lock(Ptr<RoomRecord> first, Ptr<RoomRecord> second, bool is_locked);

/// Opens the door between two named rooms with the given swing.
void script_door_open(Ptr<RoomRecord> first, Ptr<RoomRecord> second, f32 swing);

/// Closes the door between two named rooms.
void script_door_close(Ptr<RoomRecord> first, Ptr<RoomRecord> second);

}  // namespace title
