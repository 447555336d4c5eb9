// Starts, runs and stops the scripts that drive a level.
#pragma once

#include <string>

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/property_value.h"
#include "title/script/script_operand.h"
#include "title/system/linked_list.h"

namespace title {

/// Running script.
struct ScriptContext {
    static constexpr u32 limit = 50;

    ListNode node;  // in running_scripts or free_script_contexts
    Ptr<NamedObject> owner;
    Ptr<ScriptProgram> program;
    b8 is_waiting;  // for the script that it has started
    u32 counter;    // index of the instruction that runs next
    ScriptArgumentArea parameters;
    f32 wait_time;              // 0 when an instruction begins; timed commands keep their time here
    Ptr<ScriptContext> caller;  // waits for this one; null without one
};
static_assert(sizeof(ScriptContext) == 1252);

/// Starts a script for an object; returns null when all contexts are in use. It first runs in the next frame.
Ptr<ScriptContext> script_context_start(Ptr<NamedObject> owner, Ptr<ScriptProgram> program);

/// Starts an object's script by name, or that of the object which the name begins with. Returns null when there is
/// none.
Ptr<ScriptContext> script_context_start_by_name(Ptr<NamedObject> owner, Ptr<char> name);

/// Runs a script until a command asks to wait or the program ends.
void script_context_run(Ptr<ScriptContext> context);

/// Runs every active script once; called each level frame.
void script_context_update_all();

/// Sets a per-level progress byte and starts the start-up scripts of a loaded level's objects. It stays the game's own
/// code: nothing else knows the numbers of the levels.
inline constexpr Original<void(Ptr<LevelSlot> slot)> script_context_start_level{0x0014DEE0};

/// Stops every script whose owner belongs to a level that is being released.
void script_context_stop_level(Ptr<LevelSlot> slot);

/// Tells whether this owner's program is running.
bool script_context_is_running(Ptr<NamedObject> owner, Ptr<ScriptProgram> program);

/// An operand of an instruction; null when it is missing.
Ptr<char> script_operand_text(const ScriptProgram& program, const ScriptInstruction& instruction, u32 index);

/// Logs what is wrong with a script's present instruction, once.
void script_report(const ScriptContext& context, const std::string& reason);

inline constexpr Text intro_script_name{0x201BA0, "start"};  // cutscenes that it starts begin without delay

inline constexpr Ptr<Ptr<ScriptContext>> script_contexts{0x356F74};  // fifty
inline constexpr Ptr<ListHead> running_scripts{0x356F78};
inline constexpr Ptr<ListHead> free_script_contexts{0x356F84};
inline constexpr Ptr<b8> intro_script_runs{0x356F98};

}  // namespace title
