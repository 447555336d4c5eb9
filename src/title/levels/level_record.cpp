// A level's root object and its containers remember what they were; other objects, that they were taken.
#include "title/levels/level_record.h"

#include <algorithm>
#include <bit>

#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/progress/completion_score.h"
#include "title/progress/progress_restore.h"
#include "title/progress/save_record.h"
#include "title/script/property_value.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

// Carries a level's state between its live objects and the saved game. When a level is left, its
// record is chosen by the level's distance from the first stored one, filled from the root object
// and the table of named objects, and the completion score is then worked out anew. Storing and
// restoring share the same two walks over an object's definition, so a place in the record means
// the same number or container in both directions, as long as the definition keeps its order.
constexpr Level first_stored_level = Level::day_0, last_stored_level = Level::day_6;

/// Calls `visit(saved, own)` with the place of each of the object's own numbers in the record.
void for_each_value(LevelRecord& record, const NamedObject& object, auto visit) {
    const ObjectTypeDef& type = *object.definition;
    Ptr<PropertyValue> own = object.property_values;
    std::size_t place = 0;
    for (const TypeProperty& property : items(type.properties, type.property_count)) {
        if (!(property.flags & TypeProperty::own_value)) {
            continue;
        }
        if (property.type == TypeProperty::number && own && place < std::size(record.values)) {
            visit(record.values[place++], own->words[0]);
        }
        // Moves past own values of every type, while `place` counts numbers only: with own values
        // number, text, number, the last one is own value 2 but goes to values[1]. Numbers beyond
        // the 150th are left out.
        ++own;
    }
}

/// Calls `visit(word, bit, part)` with the place of each container's flag in the record.
void for_each_container(LevelRecord& record, Ptr<NamedObject> object, auto visit) {
    constexpr u32 bits = 32;
    u32 place = 0;
    for (const TypeChild& child : items(object->definition->children, object->definition->child_count)) {
        const Ptr<NamedObject> part = named_object_find_part(object, child.name);
        // Only containers that are found take a bit, so `place` is not the child's index. Place 34
        // is bit value 4 in part_flags[1], as 34 / 32 = 1 and 34 % 32 = 2. Containers beyond the
        // 64th are left out.
        if (part && part->class_number == ObjectClass::container && place < std::size(record.part_flags) * bits) {
            visit(record.part_flags[place / bits], 1u << place % bits, part);
            ++place;
        }
    }
}

void mark_used_up(LevelRecord& record) {
    constexpr u32 bits = 8;
    u32 place = 0;
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        if (!object || named_object_number(object, class_property, 0) != f32{ObjectClass::collectible}) {
            continue;
        }
        if (place == std::size(record.used_up) * bits) {
            return;
        }
        const u32 state = object.as<TurningObject>()->state;
        if (state == TurningObject::collected || state == TurningObject::switched_off) {
            // Bits are added here and never cleared. A collectible takes its place whether it was
            // taken or not, so place 19 stays bit value 8 of used_up[2] whatever happened to those
            // before it.
            record.used_up[place / bits] |= 1 << place % bits;
        }
        ++place;
    }
}

}  // namespace

void level_record_store_current_unhooked() {
    if (*current_level < first_stored_level || *current_level > last_stored_level) {
        return;
    }
    LevelRecord& record = saved_game->levels[*current_level - first_stored_level];
    record.is_stored = true;
    level_record_store(record, *root_object);

    if (const Ptr<NamedObject> shared = named_object_find(shared_object_name)) {
        saved_game->shared_object.is_stored = true;
        level_record_store(saved_game->shared_object, shared);
    }
    mark_used_up(record);
    player_progress->completion_score = static_cast<f32>(shell_query_completion_score());
}

GUEST_FUNCTION(sub_00024840, level_record_store);
void level_record_store(LevelRecord& record, Ptr<NamedObject> object) {
    if (!object || !object->definition) {
        return;
    }
    // The property's word already holds the bits of a float, so they are copied: 0x3F800000 must
    // become 1.0, not 1065353216.0.
    for_each_value(record, *object, [](f32& saved, u32 own) { saved = std::bit_cast<f32>(own); });
    for_each_container(record, object, [](u32& word, u32 bit, Ptr<NamedObject> part) {
        const bool is_opened = static_cast<s32>(named_object_number(part, opened_property, 0)) != 0;
        word = is_opened ? word | bit : word & ~bit;
    });
}

GUEST_FUNCTION(sub_00024580, level_record_restore);
// Does not look at is_stored, so the caller must pass a record that has been filled. Containers
// are only ever opened: a clear bit leaves the part as it was loaded, while storing both sets and
// clears bits.
void level_record_restore(LevelRecord& record, Ptr<NamedObject> object) {
    if (!object || !object->definition) {
        return;
    }
    for_each_value(record, *object, [](f32 saved, u32& own) { own = std::bit_cast<u32>(saved); });
    for_each_container(record, object, [](u32 word, u32 bit, Ptr<NamedObject> part) {
        if (word & bit) {
            if (const auto opened = named_object_get_property(part, opened_property).as<f32>()) {
                *opened = 1;
            }
        }
    });
}

}  // namespace title
