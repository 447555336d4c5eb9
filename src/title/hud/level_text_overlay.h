// Draws the overlay of text and boxes of some levels at the end of draw pass 2.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the overlay of text and boxes of some levels at the end of draw pass 2; not all explained yet.
inline constexpr Original<void()> level_text_overlay_draw{0x000EA410};

}  // namespace title
