// Holds the names and descriptions of everything the player can collect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the names and descriptions of all items, spells, cards and other collectibles once and keeps them in
/// tables.
void collectible_texts_load();

/// 0 to 13: of the marked entries; 14 to 19: of the six pages of the grid presentation.
inline constexpr Array<Ptr<char>, 20> entry_descriptions{0x32E8D8};

/// By tracked id; 0 holds a key that is not looked up.
inline constexpr Array<Ptr<char>, 7> tracked_entry_texts{0x33072C};

inline constexpr Array<Ptr<char>, 101> card_descriptions{0x330950};  // by card index

/// By spell id, for the spell book; null: none.
inline constexpr Array<Ptr<char>, 44> spell_descriptions{0x330B08};

/// By card index; 101 to 106: names of items 40, 39, 38, 43, 41 and 42, for the grid presentation.
inline constexpr Array<Ptr<char>, 107> card_second_lines{0x330BD8};

inline constexpr Array<Ptr<char>, 44> item_names{0x330D88};  // by item id; null: none

/// 0 and 1: names of items 33 and 34; from 2 on: of the marked entries.
inline constexpr Array<Ptr<char>, 16> entry_names{0x330E54};

inline constexpr Array<Ptr<char>, 101> card_names{0x330E98};  // by card index

/// By item id, for the page of held items; null: none.
inline constexpr Array<Ptr<char>, 44> item_descriptions{0x331038};

}  // namespace title
