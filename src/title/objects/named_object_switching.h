// Takes level objects out of the world and brings them back, and shows and hides them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases and frees the particle emitter record that is attached to an object.
void named_object_release_emitter(Ptr<NamedObject> object);

/// Step of switching on: brings back an object with its parts, except what is switched off by itself.
void named_object_switch_on_tree(Ptr<NamedObject> object);

/// Brings back an object that was switched off by itself, unless its owner holds it off.
void named_object_switch_on(Ptr<NamedObject> object);

/// Step of switching off: takes an object with its parts out of the world.
void named_object_switch_off_tree(Ptr<NamedObject> object);

/// Takes an object and its parts out of the world; nothing for null or an object that is off already.
void named_object_switch_off(Ptr<NamedObject> object);

/// Does one or the other.
inline void named_object_switch(Ptr<NamedObject> object, bool on) {
    on ? named_object_switch_on(object) : named_object_switch_off(object);
}

/// Show and hide an object without switching it; showing restores its default.
void named_object_show(Ptr<NamedObject> object);

void named_object_hide(Ptr<NamedObject> object);

/// Tells whether there is nothing to see of an object: it is null, has no frame or has a hidden one.
bool named_object_is_hidden(Ptr<NamedObject> object);

}  // namespace title
