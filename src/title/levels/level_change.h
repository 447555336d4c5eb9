// Fades to black and then changes to another level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/game_state.h"

namespace title {

/// Asks for a change to another level and starts the fade to black.
void level_change_request(Level level);

/// Hands the pending level to the top-level state machine once the screen is black; true when it did.
bool level_change_apply();

inline constexpr Ptr<u32> pending_level{0x356938};

}  // namespace title
