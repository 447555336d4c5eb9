// All lookups split the reference, find the object and search one list of its definition.
#include "title/objects/named_object_properties.h"

#include <cstdio>
#include <string_view>

#include "title/files/file_stream.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_objects.h"
#include "title/script/event_bindings.h"
#include "title/script/property_value.h"
#include "title/script/script_machine.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Both parts point into the text that was split, so they last only as long as it does. The object
// part has a length but no terminating zero, while the entry part runs to the end of the text.
struct Reference {
    std::string_view object;  // empty without a dot
    Ptr<char> entry;
};

// Splits at the last dot: "a.b.c" gives the object "a.b" and the entry "c". Without a dot, or with
// the only one in front as in ".speed", the object part is empty and the whole text is the entry.
Reference split(Ptr<char> text) {
    text = text ? text : empty_text;  // definition files may leave a name out
    const char* const dot = std::strrchr(text.get(), '.');
    const std::ptrdiff_t length = dot ? dot - text.get() : 0;
    return {{text.get(), static_cast<std::size_t>(length)}, length ? text + length + 1 : text};
}

/// The entry of that name in a list of the object's definition, and the object itself; null entries are in no list.
template <class Entry>
Ptr<Entry> find(Ptr<NamedObject>& object, Ptr<char> text, u32 ObjectTypeDef::*count,
                Ptr<Entry> ObjectTypeDef::*entries) {
    // The parameter is a reference, so the object found here also replaces the caller's. Callers
    // rely on that when they use the object after the search.
    if (!object) {
        object = named_object_of_reference(text);
    }
    if (!object || !object->definition) {
        return nullptr;
    }
    const ObjectTypeDef& type = *object->definition;
    // Only the entry part is compared. With an object given, "door.speed" therefore looks for
    // "speed" in that object, whatever the door is.
    const Ptr<char> name = split(text).entry;
    for (u32 i = 0; i < type.*count; ++i) {
        // Points into the definition's own list, which lets callers work out the entry's index. Of
        // several entries with the same name, the first is found.
        const Ptr<Entry> entry = type.*entries + i;
        if (text_equals(entry->name, name)) {
            return entry;
        }
    }
    return nullptr;
}

/// Where the object keeps its own value of a property: those that are shared by the type have no place there.
Ptr<PropertyValue> own_value(const NamedObject& object, Ptr<TypeProperty> property) {
    // Values are packed without gaps for shared properties. If the flags run own, shared, own, the
    // third property has its value at index 1. The property must come from this object's
    // definition, or the loop does not meet it.
    Ptr<PropertyValue> value = object.property_values;
    for (Ptr<TypeProperty> other = object.definition->properties; other != property; ++other) {
        value += (other->flags & TypeProperty::own_value) != 0;
    }
    return value;
}

}  // namespace

GUEST_FUNCTION(sub_00024D90, named_object_split_reference);
void named_object_split_reference(Ptr<char> reference, Ptr<char> object_part, Ptr<char> entry_part) {
    constexpr std::size_t size = 64;
    const Reference parts = split(reference);
    if (object_part) {
        // The precision ends the copy at the dot. Longer names are cut to 63 characters and a
        // zero.
        std::snprintf(object_part.get(), size, "%.*s", static_cast<int>(parts.object.size()), parts.object.data());
    }
    if (entry_part) {
        std::snprintf(entry_part.get(), size, "%s", parts.entry.get());
    }
}

std::string_view reference_object_name(Ptr<char> reference) {
    return split(reference).object;
}

Ptr<NamedObject> named_object_of_reference(Ptr<char> reference) {
    return named_object_find(GuestText(reference_object_name(reference)));
}

Ptr<PropertyValue> named_object_get_property_unhooked(Ptr<NamedObject> object, Ptr<char> reference) {
    const auto property = find(object, reference, &ObjectTypeDef::property_count, &ObjectTypeDef::properties);
    if (!property) {
        return nullptr;
    }
    // A shared value lies in the definition, so a write through this pointer would reach every
    // object of the type.
    return property->flags & TypeProperty::own_value ? own_value(*object, property)
                                                     : Ptr<PropertyValue>::of(property->value);
}

Ptr<char> named_object_text(Ptr<NamedObject> object, Ptr<char> reference) {
    const auto text = named_object_get_property(object, reference).as<Ptr<char>>();
    // The property's type is not looked at, so the word may be a number, such as 0x3F800000 for
    // 1.0. It counts as a text only if memory is mapped at that address.
    return text && guest::memory_is_mapped(text->address, 1) ? *text : nullptr;
}

GUEST_FUNCTION(sub_00025170, named_object_set_property);
void named_object_set_property(Ptr<NamedObject> object, Ptr<char> reference, u32 word_1, u32 word_2, u32 word_3,
                               u32 word_4) {
    const auto property = find(object, reference, &ObjectTypeDef::property_count, &ObjectTypeDef::properties);
    // Shared properties are left alone, as they have no place among the object's own values.
    if (!property || !(property->flags & TypeProperty::own_value)) {
        return;
    }
    PropertyValue& value = *own_value(*object, property);
    // Each type takes only the words it needs and ignores the others. A type without a case
    // changes nothing.
    switch (property->type) {
        case TypeProperty::number:
            value.words[0] = word_1;
            break;
        case TypeProperty::text:
            // The value keeps the address that the pool returns, so the caller's text need not
            // outlive the call.
            value.words[0] = name_string_pool_add(*level_names_pool, Ptr<char>{word_1}).address;
            break;
        case TypeProperty::four_numbers:
            value = {word_1, word_2, word_3, word_4};
            break;
        case TypeProperty::range:
            // The fourth word keeps its old value: {1, 2, 3, 9} set with 4, 5, 6, 7 becomes {4, 5,
            // 6, 9}.
            value = {word_1, word_2, word_3, value.words[3]};
            break;
    }
}

GUEST_FUNCTION(sub_00025360, named_object_find_script);
Ptr<ScriptProgram> named_object_find_script(Ptr<NamedObject> object, Ptr<char> reference) {
    return find(object, reference, &ObjectTypeDef::script_count, &ObjectTypeDef::scripts);
}

GUEST_FUNCTION(sub_00025410, named_object_find_binding);
Ptr<EventBinding> named_object_find_binding(Ptr<NamedObject> object, Ptr<char> reference) {
    // Links and bindings are parallel lists, the links shared by the type and the bindings the
    // object's own. The third link leads to event_bindings + 2.
    const auto link = find(object, reference, &ObjectTypeDef::link_count, &ObjectTypeDef::links);
    return link ? object->event_bindings + (link - object->definition->links) : nullptr;
}

GUEST_FUNCTION(sub_000254E0, named_object_find_path);
Ptr<TypePath> named_object_find_path(Ptr<NamedObject> object, Ptr<char> reference) {
    return find(object, reference, &ObjectTypeDef::path_count, &ObjectTypeDef::paths);
}

GUEST_FUNCTION(sub_00025590, named_object_find_volume);
Ptr<VolumeDef> named_object_find_volume(Ptr<NamedObject> object, Ptr<char> reference) {
    return find(object, reference, &ObjectTypeDef::volume_count, &ObjectTypeDef::volumes);
}

}  // namespace title
