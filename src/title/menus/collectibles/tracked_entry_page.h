// Lets the player choose among the six tracked entries and read about them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<s8> tracked_entry_cursor{0x32E973};  // 0 to 5

inline constexpr Ptr<char> tracked_entries_heading_key{0x2011FC};
inline constexpr Ptr<char> read_hint_key{0x20120C};  // beside the chosen entry

/// Draws the six slots with their pictures, the cursor and the description of the chosen entry.
void tracked_entry_page_draw();

/// Moves the cursor over the six slots, opens the notice of a filled one or goes to a neighbouring page.
void tracked_entry_page_update();

}  // namespace title
