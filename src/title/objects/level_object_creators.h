// Makes the live object of each class, with its model, light or effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the model that the object's model property names and gives the object its frame.
inline constexpr Original<void(Ptr<NamedObject> object)> level_object_load_model{0x00026240};

/// Makes a level or area object; the first one of a level builds the room table.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source)> level_object_create_area{0x00026460};

/// Makes a light object from the colour, mode and range properties of the template.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source)> level_object_create_light{0x000264F0};

/// Makes an effect object by its class name and sets the class's own values.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source)> level_object_create_effect{0x00026680};

/// Releases what the template holds; no object is made.
inline constexpr Original<void(Ptr<NamedObject> source, Ptr<NamedObject> owner)> level_object_discard{0x00027730};

/// Adds a coloured point from three properties and releases what the template holds; no object is made.
inline constexpr Original<void(Ptr<NamedObject> source, Ptr<NamedObject> owner)> level_object_add_coloured_point{
    0x000278A0};

/// Makes a plain level object from the template; class 5 enters behaviour state 4.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source)> level_object_create_plain{0x00027A30};

/// Makes an actor from the template and puts it in behaviour state 1.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source)> level_object_create_actor{0x00027AB0};

}  // namespace title
