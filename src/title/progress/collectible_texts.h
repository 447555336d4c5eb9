// Holds the names and descriptions of everything the player can collect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the names and descriptions of all items, spells, cards and other collectibles once and keeps them in
/// tables.
void collectible_texts_load();

/// 20 entries; 0 to 13: of the marked entries; 14 to 19: of the six pages of the grid presentation.
inline constexpr Ptr<Ptr<char>> entry_descriptions{0x32E8D8};

/// 7 entries; by tracked id; 0 holds a key that is not looked up.
inline constexpr Ptr<Ptr<char>> tracked_entry_texts{0x33072C};

inline constexpr Ptr<Ptr<char>> card_descriptions{0x330950};  // 101 entries; by card index

/// 44 entries; by spell id, for the spell book; null: none.
inline constexpr Ptr<Ptr<char>> spell_descriptions{0x330B08};

/// 107 entries; by card index; 101 to 106: names of items 40, 39, 38, 43, 41 and 42, for the grid presentation.
inline constexpr Ptr<Ptr<char>> card_second_lines{0x330BD8};

inline constexpr Ptr<Ptr<char>> item_names{0x330D88};  // 44 entries; by item id; null: none

/// 16 entries; 0 and 1: names of items 33 and 34; from 2 on: of the marked entries.
inline constexpr Ptr<Ptr<char>> entry_names{0x330E54};

inline constexpr Ptr<Ptr<char>> card_names{0x330E98};  // 101 entries; by card index

/// 44 entries; by item id, for the page of held items; null: none.
inline constexpr Ptr<Ptr<char>> item_descriptions{0x331038};

}  // namespace title
