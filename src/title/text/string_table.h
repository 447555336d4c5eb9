// Loads the game's texts from files and finds a text by its key.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Loaded text file of keys and values.
struct StringTable {
    ListNode link;  // among the loaded tables
    u32 count;
    Ptr<Ptr<char>> keys;   // point into the key block
    Ptr<Ptr<char>> texts;  // point into the text block
    Ptr<char> key_block;   // all keys, each with its end, in the file's order
    Ptr<char> text_block;  // likewise
};
static_assert(sizeof(StringTable) == 32);

inline constexpr Ptr<ListHead> string_tables{0x36EAE0};  // the newest first; the word behind it is cleared too

/// Empties the list of loaded string tables at game start.
inline constexpr Original<void()> string_table_reset_list{0x00177690};

/// Loads a text file of keys and values and puts the table first on the list; returns it, or 0 when the file cannot be
/// opened.
inline constexpr Original<Ptr<StringTable>(Ptr<char> file_name)> string_table_load{0x001776A0};

/// Takes a string table off the list and frees it.
inline constexpr Original<void(Ptr<StringTable> table)> string_table_destroy{0x001779C0};

/// Returns the text of a key from the newest loaded table that has it, or 0.
inline constexpr Original<Ptr<char>(Ptr<char> key)> string_table_find_text{0x00177A00};

}  // namespace title
