// Puts the title's own picture on the disc-error screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the title's own picture on the disc-error screen; true when it did, so that the plain message is left out.
inline constexpr Original<bool()> screen_overlay_draw{0x0001BE90};

/// Makes the overlay drawing routine known to the renderer at start-up.
inline constexpr Original<void()> screen_overlay_install{0x0001C040};

}  // namespace title
