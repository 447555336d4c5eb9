// Shows during the flight how near the hero has come to whom he follows.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes the four pictures of the bar at level set-up; the bar is hidden.
void chase_bar_load();

/// Releases the four pictures of the bar at level tear-down.
void chase_bar_release();

/// Draws the chase bar each frame while it is visible.
inline constexpr Original<void()> chase_bar_draw{0x0001A630};

/// Shows the chase bar and keeps the caller's choice.
void chase_bar_show(u8 choice);

/// Stores the two values that place the widget's icons.
void chase_bar_set_position(f32 first, f32 second);

/// Hides the chase bar and lets its pictures go.
void chase_bar_hide();

inline constexpr Ptr<b8> chase_bar_is_visible{0x322D14};

}  // namespace title
