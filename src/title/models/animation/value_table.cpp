// A table file says how long its rows are, how many there can be, and then the rows.
#include "title/models/animation/value_table.h"

#include <algorithm>
#include <utility>

#include "guest/substitute.h"
#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/packed_track.h"
#include "title/models/model_renderer.h"
#include "title/scene/typed_object.h"
#include "title/system/heap.h"

namespace title {

namespace {

constexpr s32 longest_row = 32;  // as many morph targets a model can have

// Frees the rows before the array that points to them, then clears both fields. The table can thus
// be filled again or released without touching the old rows.
void free_rows(ValueTable& table) {
    for (s32 i = 0; i < table.row_count; ++i) {
        heap_free(table.rows[i]);
    }
    heap_free(table.rows);
    table.rows = nullptr;
    table.row_count = 0;
}

}  // namespace

// Filled by register_tables and read by value_table_load, so registration has to come first.
constexpr Ptr<Ptr<GrammarSection>> value_table_section{0x373CDC};

/// The words are those of the sample's files.
static void register_tables() {
    *value_player_type = typed_object_register_type({.evaluate = value_player_update,
                                                     .last_frame = value_player_last_row,
                                                     .release_member = value_player_release_member});
    // Ties the file extension to its loader and release function, through which the resource cache
    // gets and gives back tables.
    resource_type_register(GuestText("val"), value_table_load, value_table_release);
    *value_table_section = grammar_section_define(nullptr, GuestText("table"), value_table_section_open, nullptr,
                                                  {{GuestText("values"), value_table_set_row_length},
                                                   {GuestText("rows"), value_table_set_capacity},
                                                   {GuestText("row"), value_table_add_row}});
}
GUEST_SUBSTITUTE(sub_0017F940, register_tables);

GUEST_FUNCTION(sub_0017F6C0, value_table_section_open);
Ptr<ValueTable> value_table_section_open(Ptr<Ptr<ValueTable>> slot) {
    // The new table is in the slot before the former one is released. If there is no memory, slot
    // and result are both null.
    value_table_release(nullptr, std::exchange(*slot, heap_new<ValueTable>()));  // of several, the last one counts
    return *slot;
}

GRAMMAR_KEYWORD(sub_0017F6E0, value_table_set_row_length);
void value_table_set_row_length(Ptr<ValueTable> table, s32 length) {
    // The length is fixed once a row exists, because rows do not store their own: after a change
    // from 4 to 8, readers would run past the end of the older rows. A new capacity drops the rows
    // and so allows another length.
    if (table->row_count == 0) {
        // The upper limit also bounds how many morph weights value_player_update writes.
        table->row_length = std::clamp(length, 0, longest_row);
    }
}

GRAMMAR_KEYWORD(sub_0017F700, value_table_set_capacity);
void value_table_set_capacity(Ptr<ValueTable> table, s32 capacity) {
    // A repeated capacity starts the table over. With zero or less there is no array afterwards,
    // and value_table_add_row ignores all rows.
    free_rows(*table);
    if (capacity > 0) {
        table->rows = heap_new<Ptr<f32>>(static_cast<u32>(capacity));
    }
}

GRAMMAR_KEYWORD(sub_0017F730, value_table_add_row);
void value_table_add_row(Ptr<ValueTable> table, GrammarArguments values) {
    const s32 length = table->row_length;
    // The capacity is not stored, so the block itself is asked whether it can hold one more
    // pointer. With two rows present it needs 3 * 4 = 12 bytes.
    const u64 size = (table->row_count + 1) * sizeof(Ptr<f32>);
    // Rows count only after both the length and the capacity were given; earlier or surplus ones
    // are passed over.
    if (length == 0 || !table->rows || !heap_has_room(table->rows, size)) {
        return;
    }
    const Ptr<f32> row = heap_new<f32>(static_cast<u32>(length));
    if (!row) {
        return;
    }
    // Values beyond the row length are ignored, and a shorter line ends the loop early.
    for (s32 i = 0; i < length && values[i]; ++i) {
        row[i] = grammar_read_number(values[i]);
    }
    // The count rises only when the row is complete, so each counted row has a block of its own.
    table->rows[table->row_count++] = row;
}

GUEST_FUNCTION(sub_0017F790, value_table_load);
Ptr<ValueTable> value_table_load(Ptr<char> file_name) {
    const GuestLocal<Ptr<ValueTable>> table;
    if (file_path_exists(file_name)) {
        grammar_parse_section(file_name, *value_table_section, table.ptr());
    }
    // Null if the file does not exist or has no table section.
    return *table;
}

GUEST_FUNCTION(sub_0017F7C0, value_table_release);
// The file name is unused but belongs to the form of a release handler. Null is allowed, as the
// first section of a file finds an empty slot.
void value_table_release(Ptr<char>, Ptr<ValueTable> table) {
    if (table) {
        free_rows(*table);
        heap_free(table);
    }
}

GUEST_FUNCTION(sub_0017F800, value_player_create);
Ptr<TypedObject> value_player_create() {
    // A player needs no fields beyond those of every typed object; its type number comes from
    // register_tables.
    return typed_object_create(static_cast<u16>(*value_player_type), sizeof(TypedObject));
}

GUEST_SUBSTITUTE(sub_0017F820, value_player_add_member);  // the game may hand the player over in a register
Ptr<FilePlayRecord> value_player_add_member(Ptr<TypedObject> player, Ptr<char> file_name, bool async) {
    const auto member = typed_instance_create(player, sizeof(FilePlayRecord)).as<FilePlayRecord>();
    if (member) {
        // The release handler gives back this one acquisition when the record goes.
        member->file = resource_acquire(file_name, async);
    }
    return member;
}

GUEST_FUNCTION(sub_0017F850, value_player_release_member);
void value_player_release_member(Ptr<FilePlayRecord> member) {
    resource_release(member->file);
}

GUEST_FUNCTION(sub_0017F860, value_player_update);
bool value_player_update(Ptr<TypedObject> player, Ptr<PoseWorkRecord> target, const Mat4*) {
    // Only the newest record counts, so tables are not faded into each other as movement tracks
    // are. In an empty list the head leads to itself and has no owner, which gives null.
    const auto member = player->head.next->owner.as<FilePlayRecord>();
    if (!member) {
        return false;
    }
    const ResourceUse<ValueTable> table(member->file);
    // False leaves the target's weights untouched. Without any rows the keys below would have
    // nothing to point at.
    if (!table || table->row_count == 0) {
        return false;
    }
    KeyBlend blend{};
    anim_play_record_get_keys(member, static_cast<u32>(table->row_count), blend);
    // The two rows between which the moment lies. At weights 0.75 and 0.25, the values 0.2 and 0.6
    // give 0.15 + 0.15 = 0.3.
    const Ptr<f32> first = table->rows[blend.keys[0]], second = table->rows[blend.keys[1]];
    // Writes only as many weights as a row has, at most 32; those beyond keep their values.
    for (s32 i = 0; i < table->row_length; ++i) {
        target->morph_weights[i] = first[i] * blend.weights[0] + second[i] * blend.weights[1];
    }
    return true;
}

GUEST_FUNCTION(sub_0017F910, value_player_last_row);
u16 value_player_last_row(Ptr<FilePlayRecord> member) {
    const ResourceUse<ValueTable> table(member->file);
    // An empty table gives 0xFFFF, just like one that is not loaded, since 0 - 1 is cut to sixteen
    // bits.
    return table ? static_cast<u16>(table->row_count - 1) : anim_play_unknown_frame;
}

}  // namespace title
