// Starts, runs and stops the scripts that drive a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts a script for an object and returns its context; 0 when all fifty are in use.
inline constexpr Original<Ptr<ScriptContext>(Ptr<NamedObject> owner, Ptr<ScriptProgram> program)> script_context_start{
    0x0014D1C0};

/// Starts an object's script by name; returns 0 when there is none.
inline constexpr Original<Ptr<ScriptContext>(Ptr<NamedObject> owner, Ptr<char> name)> script_context_start_by_name{
    0x0014D210};

/// Runs a script until a command asks to wait or the program ends.
inline constexpr Original<void(Ptr<ScriptContext> context)> script_context_run{0x0014DD30};

/// Runs every active script once; called each level frame.
inline constexpr Original<void()> script_context_update_all{0x0014DEB0};

/// Sets a per-level progress byte and starts the start-up scripts of a loaded level's objects.
inline constexpr Original<void(Ptr<LevelSlot> slot)> script_context_start_level{0x0014DEE0};

/// Stops every script whose owner belongs to a level that is being released.
inline constexpr Original<void(Ptr<LevelSlot> slot)> script_context_stop_level{0x0014E060};

/// Tells whether this owner's program is running.
inline constexpr Original<bool(Ptr<NamedObject> owner, Ptr<ScriptProgram> program)> script_context_is_running{
    0x0014E0B0};

}  // namespace title
