// Shows an icon with a shrinking bar that gameplay code drives, such as an opponent's strength.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

struct TimedIcon {
    b8 visible;
    Ptr<ResourceRecord> bar;
    Ptr<ResourceRecord> wide_panel;
    Ptr<ResourceRecord> icons[13];  // null where there is no picture
    Ptr<ResourceRecord> inner_panel;
    f32 shown_level;   // 0 to 1, moves towards the target
    f32 target_level;  // 0 to 1
    u8 unknown_4C[4];
    s16 icon;
    Callback<void()> restart;
    b8 pinned;  // stays up when the level is 0
};
static_assert(offsetof(TimedIcon, shown_level) == 0x44 && offsetof(TimedIcon, pinned) == 0x58);

/// Takes the widget's panel, bar and icon pictures at level set-up; the widget is hidden.
void timed_icon_load();

/// Hides the widget and releases its pictures at level tear-down.
void timed_icon_release();

/// Lowers the widget's target level by a share of the whole bar; a negative step raises it.
void timed_icon_spend(f32 step);

/// Sets the routine that runs when the widget is restarted, 0 for none.
void timed_icon_set_callback(Callback<void()> restart);

/// Hides the widget and lets its pictures go.
void timed_icon_hide();

/// Shows the widget with a full bar and the chosen icon.
void timed_icon_show(s16 icon);

/// Returns the level that the bar shows, 0 to 1.
f64 timed_icon_shown_level();

/// Returns the level that the bar moves towards, 0 to 1.
f64 timed_icon_target_level();

/// Tells whether the widget is visible or pinned.
bool timed_icon_is_up();

/// Fills the bar again and runs the restart callback, if the widget is up.
void timed_icon_restart();

/// Moves the bar towards its target each frame and hides the empty widget.
void timed_icon_update();

/// Draws panel, bar and icon when nothing else claims the screen.
void timed_icon_draw();

inline constexpr Ptr<TimedIcon> timed_icon{0x31F568};

}  // namespace title
