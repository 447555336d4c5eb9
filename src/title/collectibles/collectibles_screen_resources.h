// Loads the pictures, texts and sounds of the collectibles screen at level start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tears the presentation down and gives back all pictures, texts and sounds of the screen.
inline constexpr Original<void()> collectibles_screen_resources_release{0x0003BCC0};

/// Resets the screen at level start and loads its pictures, sounds and texts.
inline constexpr Original<void()> collectibles_screen_resources_load{0x000410F0};

}  // namespace title
