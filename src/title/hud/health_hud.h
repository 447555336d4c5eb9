// Draws the hero's health bars.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the health bars be shown or not.
inline constexpr Original<void(bool shown)> health_hud_set_shown{0x00152230};

/// Draws the health bars and plays the effect of a grown maximum.
inline constexpr Original<void()> health_hud_draw{0x001522F0};

/// Loads the two bar pictures at level set-up; the bars are not shown yet.
inline constexpr Original<void()> health_hud_load{0x001526D0};

/// Releases the two bar pictures at level tear-down.
inline constexpr Original<void()> health_hud_release{0x00152730};

}  // namespace title
