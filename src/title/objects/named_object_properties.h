// Reads and sets the named properties of an object and finds its scripts, paths, volumes and event bindings.
#pragma once

#include <string_view>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// A reference is the name of an entry, or that of an object, a dot and the name of an entry. The object that the
// lookups are given counts more than the one that the reference names. They return null when there is no such entry.

/// Splits a reference at its last dot. Either text may be left out; they have 64 characters.
void named_object_split_reference(Ptr<char> reference, Ptr<char> object_part, Ptr<char> entry_part);

/// The object's name in a reference, empty when there is none, and the object, or null.
std::string_view reference_object_name(Ptr<char> reference);
Ptr<NamedObject> named_object_of_reference(Ptr<char> reference);

Ptr<PropertyValue> named_object_get_property(Ptr<NamedObject> object, Ptr<char> reference);
Ptr<PropertyValue> named_object_get_property_unhooked(Ptr<NamedObject> object, Ptr<char> reference);
Ptr<ScriptProgram> named_object_find_script(Ptr<NamedObject> object, Ptr<char> reference);
Ptr<EventBinding> named_object_find_binding(Ptr<NamedObject> object, Ptr<char> reference);
Ptr<TypePath> named_object_find_path(Ptr<NamedObject> object, Ptr<char> reference);
Ptr<VolumeDef> named_object_find_volume(Ptr<NamedObject> object, Ptr<char> reference);

/// A property that is a number; for an object without it, the number given here.
inline f32 named_object_number(Ptr<NamedObject> object, Ptr<char> reference, f32 otherwise) {
    const auto value = named_object_get_property(object, reference).as<f32>();
    return value ? *value : otherwise;
}

/// A property that is a text; null for an object without it, or with a number in its place.
Ptr<char> named_object_text(Ptr<NamedObject> object, Ptr<char> reference);

/// Stores one of the object's own properties by its type; texts are copied into the level's pool.
void named_object_set_property(Ptr<NamedObject> object, Ptr<char> reference, u32 word_1, u32 word_2, u32 word_3,
                               u32 word_4);

// Properties that many kinds of objects have.
inline constexpr Text model_property{0x1FBED8, "model"};    // name of the model's folder and file
inline constexpr Text colour_property{0x1FBF0C, "colour"};  // three floats up to 255, or the number of a colour
inline constexpr Text speed_property{0x1FBFD0, "speed"};    // of what turns or flies
inline constexpr Text point_position_property{0x1FC0A0, "point place"};  // three numbers

}  // namespace title
