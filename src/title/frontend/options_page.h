// Options page: four switches and three sound levels with a test sound.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Switches options, changes sound levels with a test sound, and leaves the options page.
inline constexpr Original<void()> options_page_input{0x0001F5D0};

/// Draws the eight option rows with their values and level bars.
inline constexpr Original<void()> options_page_draw{0x0001FEB0};

}  // namespace title
