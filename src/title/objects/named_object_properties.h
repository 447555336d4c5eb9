// Reads and sets the named properties of an object and finds its scripts, paths, volumes and event bindings.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Splits a reference text at its last dot into the buffers that are given.
inline constexpr Original<void(Ptr<char> reference, Ptr<char> object_part, Ptr<char> entry_part)>
    named_object_split_reference{0x00024D90};

/// Returns the address of a named property's 16-byte value, or 0.
inline constexpr Original<Ptr<void>(Ptr<NamedObject> object, Ptr<char> reference)> named_object_get_property{
    0x00025060};

/// A property that is a number; for an object without it, the number given here.
inline f32 named_object_number(Ptr<NamedObject> object, Ptr<char> reference, f32 otherwise) {
    const auto value = named_object_get_property(object, reference).as<f32>();
    return value ? *value : otherwise;
}

/// Stores a per-instance property by its value type; texts are copied into the level pool.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<char> reference, u32 word_1, u32 word_2, u32 word_3,
                               u32 word_4)>
    named_object_set_property{0x00025170};

/// Returns the script program of that name in the object's definition, or 0.
inline constexpr Original<Ptr<ScriptProgram>(Ptr<NamedObject> object, Ptr<char> reference)> named_object_find_script{
    0x00025360};

/// Returns the object's event binding for the event item of that name, or 0.
inline constexpr Original<Ptr<EventBinding>(Ptr<NamedObject> object, Ptr<char> reference)> named_object_find_binding{
    0x00025410};

/// Returns the point list of that name in the object's definition, or 0.
inline constexpr Original<Ptr<TypePath>(Ptr<NamedObject> object, Ptr<char> reference)> named_object_find_path{
    0x000254E0};

/// Returns the volume record of that name in the object's definition, or 0.
inline constexpr Original<Ptr<VolumeDef>(Ptr<NamedObject> object, Ptr<char> reference)> named_object_find_volume{
    0x00025590};

}  // namespace title
