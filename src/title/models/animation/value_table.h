// Loads tables of numbers from text files and plays them row by row, as for the morph weights of faces.
#pragma once

#include "guest/guest.h"
#include "title/files/grammar_parser.h"
#include "title/records.h"

namespace title {

/// Rows of numbers, as for the morph weights of faces.
struct ValueTable {
    s32 row_length;  // values in a row
    s32 row_count;
    Ptr<Ptr<f32>> rows;
};
static_assert(sizeof(ValueTable) == 12);

/// Registers the value player, the table files and their grammar, whose words only the game knows.
inline constexpr Original<void()> value_table_register{0x0017F940};

// The files: they are loaded and released as resources.

Ptr<ValueTable> value_table_load(Ptr<char> file_name);
void value_table_release(Ptr<char> file_name, Ptr<ValueTable> table);

/// Creates the table that a section describes, stores it in the loader's slot and returns it.
Ptr<ValueTable> value_table_section_open(Ptr<Ptr<ValueTable>> slot);

// Keywords. What comes in the wrong order or is too much has no effect; values that a row does not give are 0.

void value_table_set_row_length(Ptr<ValueTable> table, s32 length);
void value_table_set_capacity(Ptr<ValueTable> table, s32 capacity);
void value_table_add_row(Ptr<ValueTable> table, GrammarArguments values);

/// Creates an object that plays value tables, such as the morph weights of a face.
Ptr<TypedObject> value_player_create();

/// Adds a play record for a table file, which is loaded now or by the loader thread.
Ptr<FilePlayRecord> value_player_add_member(Ptr<TypedObject> player, Ptr<char> file_name, bool async);

// Handlers of the players' type

/// Writes the current row, blended of two, to the model that is drawn; false while no table is loaded.
bool value_player_update(Ptr<TypedObject> player, Ptr<PoseWorkRecord> target, const Mat4* world);

/// Returns 0xFFFF while the table is not loaded.
u16 value_player_last_row(Ptr<FilePlayRecord> member);

void value_player_release_member(Ptr<FilePlayRecord> member);

inline constexpr Ptr<u32> value_player_type{0x373CE0};  // type of the typed objects that play value tables

}  // namespace title
