// Draws the page of the seventeen inventory entries with the name of the chosen one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the inventory entries in three rows, the cursor, the chosen entry's name and a counter.
void inventory_page_draw();

/// Moves the cursor over the inventory entries, opens what belongs to the chosen one or changes the page.
void inventory_page_update();

inline constexpr Ptr<s8> inventory_cursor{0x32E971};  // 0 to 15

}  // namespace title
