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
    Ptr<char> key_block;   // all keys, each with its end, in the order of the file
    Ptr<char> text_block;  // all texts, in the same way
};
static_assert(sizeof(StringTable) == 32);

/// Empties the list of loaded string tables at game start.
void string_table_reset_list();

/// Loads a text file and puts its table first on the list; null when there is no such file. Each line has a key, blanks
/// and a text; lines that begin with ";" are comments.
Ptr<StringTable> string_table_load(Ptr<char> file_name);

/// Takes a string table off the list and frees it.
void string_table_destroy(Ptr<StringTable> table);

/// Returns the text of a key from the newest loaded table that has it, or null. The case of letters does not count.
Ptr<char> string_table_find_text(Ptr<char> key);

inline constexpr Ptr<ListHead> string_tables{0x36EAE0};  // the newest first; the word behind it is cleared too

}  // namespace title
