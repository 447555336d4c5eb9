// The page of the collectibles screen with the items the hero holds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the twelve held items with counts, the cursor, the chosen item's texts and the beans.
inline constexpr Original<void()> held_item_page_draw{0x0003EA30};

/// Asks for the pictures of all owned items and of the bean count.
inline constexpr Original<void()> held_item_page_request_pictures{0x00040D80};

/// Gives the pictures of the owned items and of the bean count back.
inline constexpr Original<void()> held_item_page_drop_pictures{0x00040E00};

/// Moves the cursor over the held items, puts one on a spell button, opens the spell book or changes the page.
inline constexpr Original<void()> held_item_page_update{0x000451B0};

}  // namespace title
