// Knows every script command by name and the form in which scripts are stored.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace ScriptValueTypes {
/// What an argument of a script command is.
enum ScriptValueType : u32 {
    number = 0,
    text = 1,
    four_words = 2,
    three_floats = 3,
    script = 4,
    event_binding = 5,
    path = 6,
    volume = 7,
    object = 8,
};
}  // namespace ScriptValueTypes
using ScriptValueTypes::ScriptValueType;

/// Script command with its handler and argument types.
struct ScriptCommandDesc {
    char name[32];  // case does not count
    /// False: run again next frame; null: the command is passed over.
    Callback<bool(ScriptContext& context, Ptr<ScriptArgument> arguments)> handler;
    u32 argument_count;  // at most 8
    ScriptValueType argument_types[8];
};
static_assert(sizeof(ScriptCommandDesc) == 72);

/// Command index and operands.
struct ScriptInstruction {
    u16 command;  // index in the table of commands
    u16 operand_count;
    Ptr<Ptr<char>> operands;  // texts, evaluated each time the instruction runs
};
static_assert(sizeof(ScriptInstruction) == 8);

/// Stored script with its parameters and instructions.
struct ScriptProgram {
    Ptr<char> name;       // case does not count
    u16 parameter_count;  // highest parameter number declared, at most 8
    u16 instruction_count;
    ScriptValueType parameter_types[8];
    Ptr<ScriptInstruction> instructions;
    u32 operand_count;        // of all instructions
    Ptr<Ptr<char>> operands;  // texts of all instructions, one behind the other
};
static_assert(sizeof(ScriptProgram) == 52);

// Commands that every game has, whatever its command file says.
inline constexpr Text condition_command{0x20340C, "?"};  // "?": command 0
inline constexpr Text block_else_command{0x203408, "::"};
inline constexpr Text block_end_command{0x203404, ";;"};
inline constexpr Text assign_command{0x203400, "="};  // "=": command 3
inline constexpr Text calculate_command{0x2033FC, ":="};
inline constexpr Text script_start_and_wait_command{0x2033F0, "RunAndWait"};
inline constexpr Text script_start_command{0x2033E4, "RunBesideMe"};

inline constexpr u16 unknown_command = 0xFFFF;

/// Makes the script contexts and the command table and reads the command definition file.
void script_machine_create();

/// Create handler: appends an empty command to the table and returns it.
Ptr<ScriptCommandDesc> script_command_add();

/// Keyword handler: sets the type of one argument, counted from 1, and raises the argument count.
void script_command_set_argument_type(Ptr<ScriptCommandDesc> command, s32 number, Ptr<char> word);

/// Sets the type that a word of the definition files stands for; others leave it as it is.
void script_read_value_type(Ptr<char> word, ScriptValueType& type);

/// Binds a handler to the first command of that name and returns its index, or -1.
s32 script_command_bind(Ptr<char> name, AnyCallback handler);

/// Returns the index of the first command of that name, or unknown_command.
u16 script_command_find(Ptr<char> name);

/// Adds a command that the game does not have. Use the one of script_command.h, which finds out what it takes.
void script_command_add_own(const char* name, std::span<const ScriptValueType> argument_types, AnyCallback handler);

inline constexpr Ptr<Ptr<ScriptCommandDesc>> script_commands{0x356F90};
inline constexpr Ptr<u32> script_command_count{0x356F94};

}  // namespace title
