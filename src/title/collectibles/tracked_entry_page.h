// Lets the player choose among the six tracked entries and read about them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the six slots with their pictures, the cursor and the description of the chosen entry.
inline constexpr Original<void()> tracked_entry_page_draw{0x0003DCB0};

/// Moves the cursor over the six slots, opens the notice of a filled one or goes to a neighbouring page.
inline constexpr Original<void()> tracked_entry_page_update{0x0003E430};

}  // namespace title
