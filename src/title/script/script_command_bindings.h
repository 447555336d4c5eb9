// Binds the code of the 370 script commands to their names at start-up, so that level scripts can run them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Binds the 370 command handlers to their descriptors by name, once at start-up.
inline constexpr Original<void()> script_command_bind_all{0x0004D6D0};

}  // namespace title
