// Gives the player cards, one by one or five at a time, and more health for every twentieth different card.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives one copy of card 1 to 101, or of a random card for 0.
inline constexpr Original<void(u32 card)> card_award{0x0003E9A0};

/// Gives five cards in this order through the card award.
inline constexpr Original<void(u32 card_1, u32 card_2, u32 card_3, u32 card_4, u32 card_5)> card_award_five{0x00046170};

}  // namespace title
