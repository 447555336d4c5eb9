// The game state that decides what runs: play, pause, menus and cutscenes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Changes the game state, keeps the old one and passes a pause on to music, models and sounds.
inline constexpr Original<void(u32 state)> game_state_set{0x00141060};

/// Second setter of the game state word; how it differs from game_state_set is not known.
inline constexpr Original<void(u32 state)> game_state_set_variant{0x00141120};

/// Returns to the game state before the last change and releases the pause menu's pictures.
inline constexpr Original<void()> game_state_restore{0x00141450};

}  // namespace title
