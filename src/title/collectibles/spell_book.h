// Lets the player leaf through the book of learnt spells and put them on the spell buttons.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs one frame of the spell book: opening, turns to owned spells, choice of a spell button, closing.
inline constexpr Original<void()> spell_book_update{0x00043420};

}  // namespace title
