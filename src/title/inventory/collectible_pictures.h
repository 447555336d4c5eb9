// Loads the pictures that the collectibles screen shows and gives them back.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the used-up picture of item 35 or 48 in place of the old one; other items do nothing.
inline constexpr Original<void(u32 item)> collectible_picture_reload_used_item{0x00033A90};

/// Writes the key of a card's first spoken line into the buffer and returns its length.
inline constexpr Original<u32(Ptr<char> buffer, s16 card_index)> card_label_format_first{0x00033B20};

/// Writes the key of a card's second spoken line into the buffer and returns its length.
inline constexpr Original<u32(Ptr<char> buffer, s16 card_index)> card_label_format_second{0x00033B40};

/// Gives the six item pictures back and returns to the screen's second page.
inline constexpr Original<void()> collectible_picture_end_item_detail{0x00033BD0};

/// Gives the six item pictures back and returns to the main page or to the state before the row presentation.
inline constexpr Original<void()> collectible_picture_end_row{0x00033C00};

/// Loads the picture of a card, by its index, in place of the one shown; unknown cards do nothing.
inline constexpr Original<void(s16 card_index)> collectible_picture_show_card{0x000340F0};

/// Gives the status page's pictures back and returns to the screen's second page.
inline constexpr Original<void()> collectible_picture_end_status_page{0x000343C0};

/// Gives the three pictures of the map page back.
inline constexpr Original<void()> collectible_picture_drop_map{0x000365D0};

/// Gives the shown entry picture back and returns to the screen's second page.
inline constexpr Original<void()> collectible_picture_end_marked{0x00036700};

/// Asks for the pictures of the tracked entries and for the picture behind their notices.
inline constexpr Original<void()> collectible_picture_request_tracked{0x000367D0};

/// Gives the pictures of the tracked entries and the picture behind their notices back.
inline constexpr Original<void()> collectible_picture_drop_tracked{0x00036840};

/// Shows the picture of an entry, or the unknown picture while the entry is not marked; entries above 13 do nothing.
inline constexpr Original<void(u32 entry)> collectible_picture_show_entry{0x000368F0};

}  // namespace title
