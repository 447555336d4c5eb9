// Draws the spell buttons and the offered context action.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases the display's pictures and its sound at level tear-down.
inline constexpr Original<void()> action_hud_release{0x0014FF40};

/// Draws the three spell buttons and the offered context action with its caption.
inline constexpr Original<void()> action_hud_draw{0x00150110};

/// Loads the display's pictures and sound at level set-up and withdraws any offered action.
inline constexpr Original<void()> action_hud_load{0x00151250};

}  // namespace title
