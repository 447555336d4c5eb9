// Draws the page of the seventeen inventory entries with the name of the chosen one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<s8> inventory_cursor{0x32E971};  // 0 to 15

inline constexpr Ptr<char> inventory_heading_key{0x201288};

/// Draws the inventory entries in three rows, the cursor, the chosen entry's name and a counter.
inline constexpr Original<void()> inventory_page_draw{0x0003F630};

/// Moves the cursor over the inventory entries, opens what belongs to the chosen one or changes the page.
inline constexpr Original<void()> inventory_page_update{0x00045500};

}  // namespace title
