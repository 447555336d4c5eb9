// Lets scripts switch rooms, move objects between them, work their doors and load navigation grids.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_command.h"

namespace title {

/// Loads the navigation grids of the named file into the level.
inline constexpr Original<void(Ptr<char> file_name), ScriptCommand> script_nav_grid_load{0x0004A6A0};

/// Registers an object as a moving obstacle of the named navigation grid.
inline constexpr Original<void(Ptr<char> grid, Ptr<NamedObject> object, s32 value), ScriptCommand>
    script_nav_grid_add_obstacle{0x0004A750};

/// Activates the named room.
inline constexpr Original<void(Ptr<RoomRecord> room), ScriptCommand> script_room_activate{0x0004AB60};

/// Deactivates the named room.
inline constexpr Original<void(Ptr<RoomRecord> room), ScriptCommand> script_room_deactivate{0x0004AB80};

/// Waits until the resources of the named room are loaded.
inline constexpr Original<bool(Ptr<RoomRecord> room), ScriptCommand> script_room_wait_ready{0x0004ABA0};

/// Deactivates every room of the level in table order.
inline constexpr Original<void(), ScriptCommand> script_rooms_deactivate_all{0x0004ABC0};

/// Hangs an object's frame under the named room, keeping its place in the world.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<RoomRecord> room), ScriptCommand>
    script_object_move_to_room{0x0004ADF0};

/// Locks (non-zero) or unlocks the doors between two named rooms.
inline constexpr Original<void(Ptr<RoomRecord> first, Ptr<RoomRecord> second, bool is_locked), ScriptCommand>
    script_door_lock{0x0004B110};

/// Opens the door between two named rooms with the given swing.
inline constexpr Original<void(Ptr<RoomRecord> first, Ptr<RoomRecord> second, f32 swing), ScriptCommand>
    script_door_open{0x0004B170};

/// Closes the door between two named rooms.
inline constexpr Original<void(Ptr<RoomRecord> first, Ptr<RoomRecord> second), ScriptCommand> script_door_close{
    0x0004B1B0};

}  // namespace title
