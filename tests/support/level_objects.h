// Gives objects of a test what level files would give them: a place in the table of names, and properties.
#pragma once

#include <bit>
#include <initializer_list>

#include "support/hero_test.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/script/property_value.h"

/// Lets an object be found by a name.
inline Ptr<title::ActorRecord> add_to_level(Ptr<title::ActorRecord> object, Ptr<char> name) {
    using namespace title;
    object->name = name;
    object->table_index = static_cast<u16>(*named_object_count);
    named_objects[(*named_object_count)++] = object;
    return object;
}

/// A property is one word: a number or the address of a text.
struct TestProperty {
    Ptr<char> name;
    u32 word;

    TestProperty(Ptr<char> of, f32 number) : name(of), word(std::bit_cast<u32>(number)) {}
    TestProperty(Ptr<char> of, Ptr<char> text) : name(of), word(text.address) {}
};

inline void give_properties(Ptr<title::ActorRecord> object, std::initializer_list<TestProperty> properties) {
    using namespace title;
    ObjectTypeDef& type = *object->definition;
    type.properties = heap_new<TypeProperty>(static_cast<u32>(properties.size()));
    type.property_count = 0;
    for (const TestProperty& property : properties) {
        TypeProperty& made = type.properties[type.property_count++];
        made.name = property.name;
        made.value.words[0] = property.word;
    }
}
