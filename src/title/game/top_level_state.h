// Switches the game between frontend screens, menus and levels.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// One pass of the top-level state machine: changes state when asked and runs the current one.
void top_level_state_step();
inline constexpr Unhooked<void()> top_level_state_step_unhooked{0x00149500};

// What each of the 75 states does when it ends, begins and runs: an index in the table of six actions before it.
inline constexpr Ptr<const Callback<void()>> state_exit_actions{0x149614};
inline constexpr Ptr<const u8> state_exits{0x14962C};
inline constexpr Ptr<const Callback<void()>> state_enter_actions{0x149678};
inline constexpr Ptr<const u8> state_enters{0x149690};
inline constexpr Ptr<const Callback<void()>> state_run_actions{0x1496DC};
inline constexpr Ptr<const u8> state_runs{0x1496F4};

}  // namespace title
