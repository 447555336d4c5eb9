// Lets the player leaf through the card album and trade a duplicate for a missing card.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs one frame of the card album: opening, cursor, page turns, spoken card names, card trade, closing.
inline constexpr Original<void()> card_album_update{0x00042230};

}  // namespace title
