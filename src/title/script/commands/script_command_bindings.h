// Binds the code of the 370 script commands to their names at start-up, so that level scripts can run them.
#pragma once

#include <functional>
#include <vector>

#include "guest/guest.h"
#include "title/records.h"
#include "title/script/script_machine.h"

namespace title {

/// Binds the 370 command handlers to their descriptors by name, once at start-up.
void script_command_bind_all();

/// Tells of each command what scripts call it, and what it takes.
void script_command_list(const std::function<void(Ptr<char> name, const std::vector<ScriptValueType>& types)>& receive);

inline constexpr Ptr<u32> block_end_index{0x331144};  // index of the command that ends a block

/// Index of the command that starts a script and waits for it.
inline constexpr Ptr<u32> script_start_and_wait_index{0x33114C};

/// Index of the command that begins the other part of a block.
inline constexpr Ptr<u32> block_else_index{0x331158};

inline constexpr Ptr<u32> condition_index{0x33115C};  // index of the command that begins a block

}  // namespace title
