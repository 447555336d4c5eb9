// Lets the player choose among the six tracked entries and read about them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the six slots with their pictures, the cursor and the description of the chosen entry.
void tracked_entry_page_draw();

/// Moves the cursor over the six slots, opens the notice of a filled one or goes to a neighbouring page.
void tracked_entry_page_update();

inline constexpr Ptr<s8> tracked_entry_cursor{0x32E973};  // 0 to 5

}  // namespace title
