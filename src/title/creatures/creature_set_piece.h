// Starts and updates the shared parts of the creature code, among them the set piece of level 6.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the set piece of level 6, which has waited for a script in state 1.
inline constexpr Original<void()> creature_set_piece_start{0x00065710};

/// Moves the set piece of level 6 on by one step.
inline constexpr Original<void()> creature_set_piece_update{0x00065720};

/// Runs the sound fades, the timed sound object, the set piece and the launched parts of the creature code, in this
/// order.
inline constexpr Original<void()> creature_module_update{0x000660F0};

/// Clears the creature module's state at level set-up and finds the level's part set.
inline constexpr Original<void()> creature_module_start_level{0x00066110};

}  // namespace title
