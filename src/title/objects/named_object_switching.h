// Takes level objects out of the world and brings them back, and shows and hides them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases and frees the particle emitter record that is attached to an object.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_release_emitter{0x000240D0};

/// Step of switching on: unmarks the object, visits its parts, shows the frame and files it again.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_switch_on_tree{0x000259D0};

/// Brings back an object that was switched off directly, unless its owner holds it off.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_switch_on{0x00025AE0};

/// Step of switching off: marks the parts, hides the frame and files the object again.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_switch_off_tree{0x00025B20};

/// Takes an object and its parts out of the world; nothing for 0 or an object already off.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_switch_off{0x00025C70};

/// Shows an object and restores its shown byte.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_show{0x000260B0};

/// Hides an object and clears its shown byte.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_hide{0x000260D0};

/// Tells whether an object is 0, has no frame or has a hidden frame.
inline constexpr Original<bool(Ptr<NamedObject> object)> named_object_is_hidden{0x000260F0};

}  // namespace title
