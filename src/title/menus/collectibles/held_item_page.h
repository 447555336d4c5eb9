// The page of the collectibles screen with the items the hero holds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<s8> held_item_cursor{0x32E970};  // 0 to 11

/// One of bean_pictures; null while the page is not shown.
inline constexpr Ptr<Ptr<ResourceRecord>> shown_bean_picture{0x33035C};

inline constexpr Ptr<const f32> page_hint_y_3{0x200FA4};      // of the hint on platform 3
inline constexpr Ptr<const f32> held_item_count_x{0x201274};  // of the count on the first slot of row 2

inline constexpr Ptr<char> held_items_heading_key{0x201240};
inline constexpr Ptr<char> open_hint_key{0x201250};        // beside entries that confirm opens
inline constexpr Ptr<char> unnamed_item_format{0x201260};  // for the id of an item without a name
inline constexpr Ptr<char> assign_hint_key{0x201268};      // how to put an item on a button

/// Draws the twelve held items with counts, the cursor, the chosen item's texts and the beans.
void held_item_page_draw();

/// Asks for the pictures of all owned items and of the bean count.
void held_item_page_request_pictures();

/// Gives the pictures of the owned items and of the bean count back.
void held_item_page_drop_pictures();

/// Moves the cursor over the held items, puts one on a spell button, opens the spell book or changes the page.
void held_item_page_update();

}  // namespace title
