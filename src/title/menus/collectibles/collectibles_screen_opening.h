// Opens the collectibles screen on the right page for the player, scripts and awards, and closes it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Opens the screen on the award presentation of five cards, lowest number first.
void collectibles_screen_show_five_cards(s32 card_1, s32 card_2, s32 card_3, s32 card_4, s32 card_5);

/// Brings the hero to rest, switches to the game state of the screen and resets its pulse.
void collectibles_screen_open();

/// Gives back what the current page or presentation holds and begins closing.
void collectibles_screen_close();

/// Opens the card album in which the player can trade a duplicate card.
void collectibles_screen_open_card_trade();

/// Opens the screen on the page of the current tasks.
void collectibles_screen_open_current_tasks();

/// Opens the screen for a script on one of six presentations, at the entry with the given number from 1 on.
void collectibles_screen_open_presentation(u32 kind, s32 number);

/// Opens the card album at a card; a number outside 0 to 101 does nothing.
void collectibles_screen_show_card(s32 card);

}  // namespace title
