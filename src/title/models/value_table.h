// Loads tables of numbers from text files and plays them row by row, as for the morph weights of faces.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Rows of numbers, as for the morph weights of faces.
struct ValueTable {
    s32 row_length;  // values in a row
    s32 row_count;
    Ptr<Ptr<f32>> rows;
};
static_assert(sizeof(ValueTable) == 12);

inline constexpr Ptr<Ptr<GrammarSection>> value_table_section{0x373CDC};
inline constexpr Ptr<u32> value_player_type{0x373CE0};  // type of the typed objects that play value tables

/// Opens a table section: creates the table, stores it in the caller's slot and returns it.
inline constexpr Original<Ptr<ValueTable>(Ptr<Ptr<ValueTable>> slot)> value_table_section_open{0x0017F6C0};

/// Keyword: sets the number of values in a row.
inline constexpr Original<void(Ptr<ValueTable> table, Ptr<Ptr<char>> arguments)> value_table_set_row_length{0x0017F6E0};

/// Keyword: allocates room for a number of rows.
inline constexpr Original<void(Ptr<ValueTable> table, Ptr<Ptr<char>> arguments)> value_table_set_capacity{0x0017F700};

/// Keyword: adds a row of numbers and returns the new number of rows.
inline constexpr Original<u32(Ptr<ValueTable> table, Ptr<Ptr<char>> arguments)> value_table_add_row{0x0017F730};

/// Resource loader: reads a table file; returns 0 when it does not exist or holds no table.
inline constexpr Original<Ptr<ValueTable>(Ptr<char> file_name)> value_table_load{0x0017F790};

/// Resource release: frees a table with its rows; the name is not used.
inline constexpr Original<void(Ptr<char> name, Ptr<ValueTable> table)> value_table_release{0x0017F7C0};

/// Creates an object that plays value tables, such as the morph weights of a face.
inline constexpr Original<Ptr<TypedObject>()> value_player_create{0x0017F800};

/// Adds a play record for the named table file, loaded now (0) or queued (1).
inline constexpr Original<Ptr<AnimPlayRecord>(Ptr<TypedObject> player, Ptr<char> file_name, u32 mode)>
    value_player_add_member{0x0017F820};

/// Type handler: gives back the resource of a play record before it is freed.
inline constexpr Original<void(Ptr<AnimPlayRecord> member)> value_player_release_member{0x0017F850};

/// Type handler: writes the current row, blended between two rows, into the target's value array; returns false while
/// no table is loaded.
inline constexpr Original<bool(Ptr<TypedObject> player, Ptr<SceneFrame> target, const Mat4* matrix)>
    value_player_update{0x0017F860};

/// Type handler: returns the index of the last row, or 0xFFFF while the table is not loaded.
inline constexpr Original<u16(Ptr<AnimPlayRecord> member)> value_player_last_row{0x0017F910};

/// Registers the value player type, the table file kind and its grammar.
inline constexpr Original<void()> value_table_register{0x0017F940};

}  // namespace title
