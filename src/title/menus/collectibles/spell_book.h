// The book of learnt spells: the player leafs through it and puts spells on the buttons.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the spell book and, while it is open, the page of the shown spell.
void spell_book_draw();

/// Runs one frame of the spell book: opening, turns to owned spells, choice of a spell button, closing.
void spell_book_update();

/// The next press of confirm only sets found_quest_items[28] and does not close the book.
inline constexpr Ptr<b8> spell_book_waits{0x331105};

inline constexpr Array<const u32, 6> spell_book_spells{0x211CEC};  // spell ids in the order of the pages

}  // namespace title
