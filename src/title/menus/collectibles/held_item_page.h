// The page of the collectibles screen with the items the hero holds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the twelve held items with counts, the cursor, the chosen item's texts and the beans.
void held_item_page_draw();

/// Asks for the pictures of all owned items and of the bean count.
void held_item_page_request_pictures();

/// Gives the pictures of the owned items and of the bean count back.
void held_item_page_drop_pictures();

/// Moves the cursor over the held items, puts one on a spell button, opens the spell book or changes the page.
void held_item_page_update();

inline constexpr Ptr<s8> held_item_cursor{0x32E970};  // 0 to 11

inline constexpr Text open_hint_key{0x201250, "look_at"};   // beside entries that confirm opens
inline constexpr Text assign_hint_key{0x201268, "assign"};  // how to put an item on a button

}  // namespace title
