// Marks quest items as found and shows a notice for each.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the text of the quest item found last.
inline constexpr Original<void()> quest_item_notice_draw{0x00028E00};

/// Returns true once when the quest-item notice has been closed.
inline constexpr Original<bool()> quest_item_notice_finished{0x00029150};

/// Tells whether the game is in the state that shows the quest-item notice.
inline constexpr Original<bool()> quest_item_notice_is_open{0x00029170};

/// Marks a quest item as found for the first time and opens its notice.
inline constexpr Original<void(s32 item)> quest_item_mark_found{0x00029180};

}  // namespace title
