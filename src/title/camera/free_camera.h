// Lets the view fly freely under pad control.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes position and angles over from the current view when the free camera starts.
inline constexpr Original<void()> free_camera_enter{0x000CC130};

/// Lets the screen fade open again when the free camera ends.
inline constexpr Original<void()> free_camera_exit{0x000CC1A0};

/// Flies the view under pad control for one frame.
inline constexpr Original<void()> free_camera_update{0x000CC1B0};

}  // namespace title
