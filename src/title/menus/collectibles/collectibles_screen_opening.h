// Opens the collectibles screen on the right page for the player, scripts and awards, and closes it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u8> collectibles_unread_flag{0x3308E1};  // cleared when the screen opens; nobody reads it
inline constexpr Ptr<u8> card_trade_unread_flag{0x33102C};    // cleared when a card trade opens; nobody reads it

/// Opens the screen on the award presentation of five cards, lowest number first.
inline constexpr Original<void(s32 card_1, s32 card_2, s32 card_3, s32 card_4, s32 card_5)>
    collectibles_screen_show_five_cards{0x0003FF90};

/// Brings the hero to rest, switches to the game state of the screen and resets its pulse.
inline constexpr Original<void()> collectibles_screen_open{0x00040CB0};

/// Gives back what the current page or presentation holds and sets the closing state 16.
inline constexpr Original<void()> collectibles_screen_close{0x00040E80};

/// Opens the card album in which the player can trade a duplicate card.
inline constexpr Original<void()> collectibles_screen_open_card_trade{0x00040F80};

/// Opens the screen on the page of the current tasks.
inline constexpr Original<void()> collectibles_screen_open_current_tasks{0x00041010};

/// Opens the screen for a script on one of six presentations, at the entry with the given number from 1 on.
inline constexpr Original<void(u32 kind, s32 number)> collectibles_screen_open_presentation{0x00041020};

/// Opens the card album at a card; a number outside 0 to 101 does nothing.
inline constexpr Original<void(s32 card)> collectibles_screen_show_card{0x000461B0};

}  // namespace title
