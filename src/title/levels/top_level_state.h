// Switches the game between frontend screens, menus and levels.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// One pass of the top-level state machine: changes state when asked and runs the current one.
inline constexpr Original<void()> top_level_state_step{0x00149500};

}  // namespace title
