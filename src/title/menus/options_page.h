// Options page: four switches and three sound levels with a test sound.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Switches options, changes sound levels with a test sound, and leaves the options page.
void options_page_input();

/// Makes everything sound as loud as the options say.
void options_page_apply_levels();

/// Draws the eight option rows with their values and level bars.
inline constexpr Original<void()> options_page_draw{0x0001FEB0};

inline constexpr Ptr<PlayerOptions> previous_options{0x324B78};  // as they were when the options page was opened

}  // namespace title
