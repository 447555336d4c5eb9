// Shows the subtitle line at the foot of the screen and scrolls long ones.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes the caption off the screen.
void caption_line_clear();

/// Sets the scroll speed from the present offset on.
void caption_line_set_speed(f32 speed);

/// Sets the scroll speed only when the game runs in that language.
void caption_line_set_speed_for_language(f32 speed, f32 language);

/// Lets the caption stand still for that many seconds from now.
void caption_line_set_hold(f32 hold);

/// Sets the hold time only when the game runs in that language.
void caption_line_set_hold_for_language(f32 hold, f32 language);

/// Shows a text as the caption, with the normal hold time and scroll speed.
void caption_line_show(Ptr<char> text);

/// Draws the caption each frame and scrolls one that is taller than its strip.
inline constexpr Original<void()> caption_line_draw{0x00050A00};

/// Scrolls on from the present offset at a new speed and returns the time now.
f64 caption_line_restart_scroll(f32 speed);

/// Lets a caption that was hidden for a while go on from where it was seen last.
void caption_line_resume();

/// 1024 entries; empty: no caption; while one stands the bean counter and the timed icon are not drawn.
inline constexpr Ptr<char> caption_text{0x331168};

inline constexpr Ptr<f32> caption_scroll_start{0x3315B0};  // scroll offset when the scrolling began
inline constexpr Ptr<f32> caption_scroll{0x331630};        // how far the caption has moved up
inline constexpr Ptr<f32> caption_speed{0x33166C};         // distance in a frame

}  // namespace title
