// Shows an icon with a shrinking bar that gameplay code drives, such as an opponent's strength.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes the widget's panel, bar and icon pictures at level set-up; the widget is hidden.
inline constexpr Original<void()> timed_icon_load{0x000116E0};

/// Hides the widget and releases its pictures at level tear-down.
inline constexpr Original<void()> timed_icon_release{0x00011770};

/// Lowers the widget's target level by a share of the whole bar; a negative step raises it.
inline constexpr Original<void(f32 step)> timed_icon_spend{0x000117D0};

/// Sets the routine that runs when the widget is restarted, 0 for none.
inline constexpr Original<void(AnyCallback restart)> timed_icon_set_callback{0x00011820};

/// Hides the widget and lets its pictures go.
inline constexpr Original<void()> timed_icon_hide{0x00011830};

/// Shows the widget with a full bar and the chosen icon.
inline constexpr Original<void(s16 icon)> timed_icon_show{0x00011890};

/// Returns the level that the bar shows, 0 to 1.
inline constexpr Original<f64()> timed_icon_shown_level{0x00011910};

/// Returns the level that the bar moves towards, 0 to 1.
inline constexpr Original<f64()> timed_icon_target_level{0x00011920};

/// Tells whether the widget is visible or pinned.
inline constexpr Original<bool()> timed_icon_is_up{0x00011930};

/// Fills the bar again and runs the restart callback, if the widget is up.
inline constexpr Original<void()> timed_icon_restart{0x00011950};

/// Moves the bar towards its target each frame and hides the empty widget.
inline constexpr Original<void()> timed_icon_update{0x00011980};

/// Draws panel, bar and icon when nothing else claims the screen.
inline constexpr Original<void()> timed_icon_draw{0x00011A00};

}  // namespace title
