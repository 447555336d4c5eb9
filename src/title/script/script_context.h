// Starts, runs and stops the scripts that drive a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/property_value.h"
#include "title/script/script_operand.h"
#include "title/system/linked_list.h"

namespace title {

/// Running script.
struct ScriptContext {
    ListNode node;  // in running_scripts or free_script_contexts
    Ptr<NamedObject> owner;
    Ptr<ScriptProgram> program;
    bool is_waiting;  // for the script that it has started
    u32 counter;      // index of the instruction that runs next
    ScriptArgument parameters[8];
    PropertyValue values[8];    // of parameters that are passed by copy
    char texts[1024];           // eight buffers of 128 characters
    f32 wait_time;              // 0 when an instruction begins; timed commands keep their time here
    Ptr<ScriptContext> caller;  // waits for this one; null without one
};
static_assert(sizeof(ScriptContext) == 1252);

inline constexpr Ptr<Ptr<ScriptContext>> script_contexts{0x356F74};  // fifty
inline constexpr Ptr<ListHead> running_scripts{0x356F78};
inline constexpr Ptr<ListHead> free_script_contexts{0x356F84};
inline constexpr Ptr<bool> intro_script_runs{0x356F98};

/// Set when scripts were stopped; the others wait for the next frame.
inline constexpr Ptr<bool> script_pass_is_over{0x356F99};

inline constexpr Ptr<char> start_up_script_name{0x20E298};  // script of an object that starts with its level

/// Property of the level's root; set to a number of the level.
inline constexpr Ptr<char> level_value_property{0x20E2A0};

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
