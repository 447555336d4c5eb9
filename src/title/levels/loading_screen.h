// The loading screen with its progress bar.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Thread body: draws the loading picture with its progress bar and fade.
inline constexpr Original<void(u32 parameter)> loading_screen_run{0x00148100};

/// Requests the loading pictures, mutes the sound and starts the loading-screen thread.
inline constexpr Original<void()> loading_screen_start{0x00148400};

/// Stops the loading-screen thread, releases its pictures and restores the sound.
inline constexpr Original<void()> loading_screen_stop{0x00148650};

}  // namespace title
