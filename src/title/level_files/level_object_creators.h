// Makes the live object of each class, with its model, light or effect.
#pragma once

#include "guest/guest.h"
#include "title/objects/named_objects.h"
#include "title/records.h"
#include "title/system/heap.h"

namespace title {

/// Makes an object of a kind from the loader's template; null when there is no memory.
template <class Object>
Ptr<Object> level_object_copy(Ptr<NamedObject> source, NamedObject::Kind kind) {
    const Ptr<Object> object = heap_new<Object>();
    if (object) {
        static_cast<NamedObject&>(*object) = *source;
        object->kind = kind;
    }
    return object;
}

/// Loads the model that the object's model property names and gives the object its frame.
void level_object_load_model(Ptr<NamedObject> object);

/// Makes a level or area object; the first one of a level builds the room table.
Ptr<NamedObject> level_object_create_area(Ptr<NamedObject> source);

/// Makes a light from the properties of the template.
Ptr<NamedObject> level_object_create_light(Ptr<NamedObject> source);

/// Makes an effect by its class name, with the class's own values and perhaps a model.
Ptr<NamedObject> level_object_create_effect(Ptr<NamedObject> source);

/// Releases what the template holds; no object is made.
void level_object_discard(Ptr<NamedObject> source, Ptr<NamedObject> owner);

/// Adds a flickering sprite to the level and releases what the template holds; no object is made.
void level_object_add_coloured_point(Ptr<NamedObject> source, Ptr<NamedObject> owner);

/// Makes an object that only has a frame or a model.
Ptr<NamedObject> level_object_create_plain(Ptr<NamedObject> source);

/// Makes a character or creature.
Ptr<NamedObject> level_object_create_actor(Ptr<NamedObject> source);

inline constexpr Text object_model_extension{0x1FBEC4, ".lob"};
inline constexpr Text light_frame_name{0x1FBF04, "light"};
inline constexpr Text light_strength_property{0x1FBF2C, "strength"};
inline constexpr Text light_kind_property{0x1FBF44, "light kind"};  // 0 to 4

}  // namespace title
