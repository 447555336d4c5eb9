// Rolls the numbered text lines of the end-of-game screen up the display.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the screen's text table and font and lists its numbered lines.
inline constexpr Original<void()> text_roll_enter{0x000CC490};

/// Releases the font, the text table and the line list.
inline constexpr Original<void()> text_roll_exit{0x000CC5D0};

/// Scrolls and draws the lines for one frame and asks for state 2 at the end or on a button.
inline constexpr Original<void()> text_roll_update{0x000CC620};

}  // namespace title
