// Draws the hero's health bars.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the health bars be shown or not.
void health_hud_set_shown(bool shown);

/// Draws the health bars and plays the effect of a grown maximum.
inline constexpr Original<void()> health_hud_draw{0x001522F0};

/// Loads the two bar pictures at level set-up; the bars are not shown yet.
void health_hud_load();

/// Releases the two bar pictures at level tear-down.
void health_hud_release();

}  // namespace title
