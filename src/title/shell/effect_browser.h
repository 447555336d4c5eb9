// Shows a debugging list of the live effects that the pad can page through and switch on and off.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Switches the effect browser off and scrolls it to the top.
inline constexpr Original<void()> effect_browser_reset{0x0013E6E0};

/// Draws the effect browser's panel with twelve effects or the details of one.
inline constexpr Original<void()> effect_browser_draw{0x0013E6F0};

/// Switches the effect browser on or off and returns whether it is on.
inline constexpr Original<bool()> effect_browser_toggle{0x0013EF20};

/// Reads the pad for the effect browser: moves, shows or hides effects and opens details.
inline constexpr Original<void()> effect_browser_update{0x0013EF50};

}  // namespace title
