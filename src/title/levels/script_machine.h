// Knows every script command by name and the form in which scripts are stored.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Create handler: appends an empty command descriptor to the table and returns it.
inline constexpr Original<Ptr<ScriptCommandDesc>()> script_command_add{0x0014CD90};

/// Keyword handler: sets the type of one numbered argument and raises the argument count.
inline constexpr Original<void(Ptr<ScriptCommandDesc> command, Ptr<Ptr<char>> arguments)>
    script_command_set_argument_type{0x0014CDD0};

/// Makes the script contexts and the command table and reads the command definition file.
inline constexpr Original<void()> script_machine_create{0x0014CF20};

/// Binds a handler to a command name and returns its index, or -1.
inline constexpr Original<s32(Ptr<char> name, AnyCallback handler)> script_command_bind{0x0014D2E0};

/// Returns the index of the command of that name, or 0xFFFF.
inline constexpr Original<u16(Ptr<char> name)> script_command_find{0x0014D340};

}  // namespace title
