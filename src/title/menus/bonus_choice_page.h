// Bonus page with two movies and, once the player owns more than 100 cards, the picture gallery.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves the selection by one row and skips the gallery while the player owns 100 cards or fewer.
void bonus_choice_page_move(s32 step);

/// Moves through the bonus rows, starts the chosen movie, opens the gallery or goes back.
void bonus_choice_page_input();

/// Draws the three bonus rows, the gallery dimmed while it is closed.
inline constexpr Original<void()> bonus_choice_page_draw{0x00020900};

inline constexpr Ptr<s32> bonus_row{0x325338};  // 0 to 2

}  // namespace title
