// What a level remembers of its objects.
#include "title/levels/level_record.h"

#include <bit>

#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/levels/return_point.h"
#include "title/objects/movers/turning_object.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/progress/save_record.h"
#include "title/script/property_value.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

#include "support/heap_test.h"

using namespace title;

namespace {

// Checks what a level record keeps of a level's objects and what comes back from it. The tests
// build types with make_type, put objects of them in the global table with add_object, store them
// in a record, wipe or change the live values and restore them. Since the values are wiped in
// between, whatever returns must have come from the record. Two tests go through the globals
// instead: one stores the current level in the saved game, the other asks by level number whether
// the return point is kept.
Ptr<char> make_text(std::string_view text) {
    const Ptr<char> copy = heap_new<char>(static_cast<u32>(text.size()) + 1);
    std::ranges::copy(text, copy.get());
    return copy;
}

class LevelRecordTest : public HeapTest {
  protected:
    // Appends an object to the global table, with its index there as table_index. The template
    // makes larger objects such as TurningObject. value_count has to cover the type's own
    // properties; with zero the object has no value array.
    template <class Object = NamedObject>
    static Ptr<Object> add_object(const char* name, Ptr<ObjectTypeDef> type, u32 value_count = 0) {
        const auto object = heap_new<Object>();
        object->name = make_text(name);
        object->definition = type;
        object->property_values = value_count ? heap_new<PropertyValue>(value_count) : nullptr;
        object->table_index = static_cast<u16>(*named_object_count);
        named_objects[(*named_object_count)++] = object;
        return object;
    }

    /// A type with own properties of these types.
    static Ptr<ObjectTypeDef> make_type(std::initializer_list<TypeProperty::Type> own) {
        // All properties get the same name, so a test that depends on a name replaces it
        // afterwards.
        const auto type = heap_new<ObjectTypeDef>();
        type->property_count = static_cast<u32>(own.size());
        type->properties = heap_new<TypeProperty>(static_cast<u32>(own.size()));
        u32 i = 0;
        for (const TypeProperty::Type kind : own) {
            type->properties[i].name = make_text("property");
            type->properties[i].flags = TypeProperty::own_value;
            type->properties[i++].type = kind;
        }
        return type;
    }
};

TEST_F(LevelRecordTest, NumbersComeBackInTheirOrder) {
    const auto type = make_type({TypeProperty::number, TypeProperty::text, TypeProperty::number});
    const Ptr<NamedObject> object = add_object("root", type, 3);
    // Writes raw words, so numbers are given as float bits: 0x40000000 is 2 and 0x3F800000 is 1.
    const auto set = [&](u32 first, u32 second, u32 third) {
        u32 i = 0;
        for (const u32 word : {first, second, third}) {
            object->property_values[i++].words[0] = word;
        }
    };
    const auto record = heap_new<LevelRecord>();
    set(0x40000000, 77, 0x3F800000);
    level_record_store(*record, object);
    // The text between the two numbers takes no place in the record, so the third property is the
    // second value.
    EXPECT_EQ(record->values[1], 1.0f);
    set(0, 5, 0);
    level_record_restore(*record, object);
    EXPECT_EQ(object->property_values[0].words[0], 0x40000000u);
    EXPECT_EQ(object->property_values[1].words[0], 5u) << "texts are not remembered";
    EXPECT_EQ(object->property_values[2].words[0], 0x3F800000u);
    // Storing without an object must simply return; there is nothing further to compare.
    level_record_store(*record, nullptr);
}

TEST_F(LevelRecordTest, MoreNumbersThanARecordHoldsAreLeftOut) {
    const auto type = make_type({});
    type->property_count = 200;
    type->properties = heap_new<TypeProperty>(200);
    for (TypeProperty& property : items(type->properties, 200)) {
        property.flags = TypeProperty::own_value;
    }
    const Ptr<NamedObject> object = add_object("root", type, 200);
    for (PropertyValue& value : items(object->property_values, 200)) {
        // All bits set make any value that lands in the wrong place easy to see.
        value.words[0] = ~0u;
    }
    const auto record = heap_new<LevelRecord>();
    level_record_store(*record, object);
    // Compared as bits because this pattern is a NaN, which as a float is not even equal to
    // itself.
    EXPECT_EQ(std::bit_cast<u32>(record->values[149]), ~0u);
    // The values left over must not spill into the marks for used-up things.
    EXPECT_EQ(record->used_up[0], 0);
}

TEST_F(LevelRecordTest, OpenedChestsStayOpen) {
    // More than 32, so that part 35 lies beyond what a single 32-bit word could mark.
    constexpr u32 count = 40;
    const auto type = make_type({}), chest = make_type({TypeProperty::number});
    chest->properties->name = opened_property;
    type->child_count = count;
    type->children = heap_new<TypeChild>(count);
    const Ptr<NamedObject> root = add_object("root", type);
    std::vector<Ptr<NamedObject>> parts;
    for (u32 i = 0; i < count; ++i) {
        const std::string name = "part" + std::to_string(i);
        type->children[i].name = make_text(name);
        // The type knows a part by its short name, the table by the owner's name, the separator
        // and the short name. Both must agree for the part to be found.
        const std::string whole_name = std::string("root") + name_separator.get() + name;
        parts.push_back(add_object(whole_name.c_str(), chest, 1));
        // Part 1 is a socket. It is opened like the others, yet its state must not come back.
        parts.back()->class_number = i == 1 ? ObjectClass::socket : ObjectClass::container;
    }
    // Returns a reference, so the same lambda opens, closes and reads a part.
    const auto open = [&](u32 i) -> u32& { return parts[i]->property_values->words[0]; };
    open(0) = open(1) = open(3) = open(35) = std::bit_cast<u32>(1.0f);
    const auto record = heap_new<LevelRecord>();
    level_record_store(*record, root);
    for (u32 i = 0; i < count; ++i) {
        open(i) = 0;
    }
    level_record_restore(*record, root);
    for (u32 i = 0; i < count; ++i) {
        EXPECT_EQ(open(i) != 0, i == 0 || i == 3 || i == 35) << i;
    }
}

TEST_F(LevelRecordTest, TakenThingsAreMarkedWhenALevelIsLeft) {
    const auto type = make_type({TypeProperty::number});
    type->properties->name = class_property;
    // The class lies in the type and not in the object, so these objects need no values of their
    // own.
    type->properties->flags = TypeProperty::shared_by_type;
    type->properties->value.words[0] = std::bit_cast<u32>(4.0f);
    for (const auto& [name, state] :
         {std::pair{"a", TurningObject::collected}, {"b", TurningObject::lying}, {"c", TurningObject::switched_off}}) {
        // The order of creation gives the table indices 0, 1 and 2, which the marks below refer
        // to.
        add_object<TurningObject>(name, type)->state = state;
    }
    *current_level = Level::opening;
    level_record_store_current();
    *current_level = Level::night_0;
    level_record_store_current();
    // Storing during the opening must leave no record; the night level goes to place 1.
    EXPECT_FALSE(saved_game->levels[0].is_stored);
    EXPECT_TRUE(saved_game->levels[1].is_stored);
    // Bit 0 is the collected object and bit 2 the one switched off. The one still lying leaves bit
    // 1 clear.
    EXPECT_EQ(saved_game->levels[1].used_up[0], 0b101);
}

TEST_F(LevelRecordTest, SomeLevelsKeepTheReturnPoint) {
    // Levels 6, 8 and 31 keep the point. 5, 9, 30 and 32 are tested as neighbours that do not.
    for (const auto& [level, is_kept] :
         {std::pair{5, false}, {6, true}, {8, true}, {9, false}, {30, false}, {31, true}, {32, false}}) {
        player_progress->level = static_cast<u16>(level);
        EXPECT_EQ(return_point_is_kept(), is_kept) << level;
    }
    return_point_set(12);
    EXPECT_EQ(return_point_get(), 12u);
}

}  // namespace
