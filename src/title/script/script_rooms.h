// Lets scripts switch rooms, move objects between them, work their doors and load navigation grids.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command #58: loads the navigation grids of the named file into the level.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_nav_grid_load{
    0x0004A6A0};

/// Command #62: registers an object as a moving obstacle of the named navigation grid.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_nav_grid_add_obstacle{
    0x0004A750};

/// Command #71: activates the named room.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_room_activate{
    0x0004AB60};

/// Command #72: deactivates the named room.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_room_deactivate{
    0x0004AB80};

/// Command #74: waits (returns 0) until the resources of the named room are loaded.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_room_wait_ready{
    0x0004ABA0};

/// Command #73: deactivates every room of the level in table order.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_rooms_deactivate_all{
    0x0004ABC0};

/// Command #84: hangs an object's frame under the named room, keeping its place in the world.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_object_move_to_room{
    0x0004ADF0};

/// Command #125: locks (non-zero) or unlocks the doors between two named rooms.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_door_lock{0x0004B110};

/// Command #126: opens the door between two named rooms with the given swing.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_door_open{0x0004B170};

/// Command #127: closes the door between two named rooms.
inline constexpr Original<bool(Ptr<ScriptContext> context, Ptr<ScriptArgument> arguments)> script_door_close{
    0x0004B1B0};

}  // namespace title
