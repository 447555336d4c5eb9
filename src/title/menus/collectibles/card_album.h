// The card album: the player leafs through it and trades a duplicate for a missing card.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr s32 cards_on_page = 10;

/// Turns the album to a card, from 0 on, and puts the cursor there.
void card_album_select(s32 card);

/// Draws the plain box behind the album's questions.
inline constexpr Original<void(f32 x1, f32 y1, f32 x2, f32 y2)> card_album_page_draw_box{0x000374A0};

/// Draws the button that trades a card, with its label.
inline constexpr Original<void(f32 x, f32 y)> card_album_page_draw_trade_button{0x00037560};

/// Draws the button that leaves the album, with its label.
inline constexpr Original<void(f32 x, f32 y)> card_album_page_draw_leave_button{0x000377B0};

/// Draws a page of the card album with the selected card, its texts and counts, and the trade questions.
void card_album_page_draw();

/// Runs one frame of the card album: opening, cursor, page turns, spoken card names, card trade, closing.
void card_album_update();

/// Gives the traded card back for the one received, unless the player has decided to keep that. The second one lets a
/// remark be heard about it.
bool card_trade_undo();
void card_trade_refuse();

inline constexpr Ptr<b8> album_answer_is_yes{0x3307AA};  // chosen answer of a question
inline constexpr Ptr<u32> traded_card{0x3307AC};         // number of the card given away
inline constexpr Ptr<u32> received_card{0x3307B0};       // number of the card received for it
inline constexpr Ptr<b8> trade_is_pending{0x331104};     // made, but neither kept nor undone

}  // namespace title
