// Draws the card album with its cards, counts and trade questions.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the plain box behind the album's questions.
inline constexpr Original<void(f32 x1, f32 y1, f32 x2, f32 y2)> card_album_page_draw_box{0x000374A0};

/// Draws the button that trades a card, with its label.
inline constexpr Original<void(f32 x, f32 y)> card_album_page_draw_trade_button{0x00037560};

/// Draws the button that leaves the album, with its label.
inline constexpr Original<void(f32 x, f32 y)> card_album_page_draw_leave_button{0x000377B0};

/// Draws a page of the card album with the selected card, its texts and counts, and the trade questions.
inline constexpr Original<void()> card_album_page_draw{0x00038420};

}  // namespace title
