// Runs and draws the collectibles screen, whatever page it shows.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns true once when the collectibles screen has finished, and makes it ready for the next opening.
inline constexpr Original<bool()> collectibles_screen_take_finished{0x000369F0};

/// Prepares the material of the sparkle layer and gives every sparkle a random place, size and speed.
inline constexpr Original<void()> collectibles_screen_reset_sparkles{0x00040B40};

/// Draws the sparkles, the frame and the page of the current screen state.
inline constexpr Original<void()> collectibles_screen_draw{0x00045A30};

/// Runs one frame of the screen: pulse, close button and the input or step routine of the current state.
inline constexpr Original<void()> collectibles_screen_update{0x000462A0};

}  // namespace title
