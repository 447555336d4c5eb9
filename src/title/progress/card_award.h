// Gives the player cards, one by one or five at a time, and more health for every twentieth different card.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives one copy of card 1 to 101, or of a random card for 0. In a multiworld its cards come from elsewhere: what only
/// gives a card back calls the second one.
void card_award(u32 card);
void card_award_unhooked(u32 card);

/// Gives five cards in this order through the card award.
void card_award_five(u32 card_1, u32 card_2, u32 card_3, u32 card_4, u32 card_5);

}  // namespace title
