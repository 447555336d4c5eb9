// Makes the turning and bobbing objects that the player can collect and brings out hidden ones.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a pickup that turns or bobs from the loader's template with its frame and model and returns it.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> source)> turning_object_create{0x00079C10};

/// Turns or bobs the object and places its frame.
inline constexpr Original<void(Ptr<NamedObject> object)> turning_object_place{0x00079C60};

/// Marks the object as not yet set up when its behaviour state begins.
inline constexpr Original<void(Ptr<NamedObject> object)> turning_object_enter{0x00079E50};

/// Reads the object's place, kind, item and flags from its properties before its first frame.
inline constexpr Original<void(Ptr<NamedObject> object)> turning_object_set_up{0x00079E60};

/// Takes a pickup out of play for good and frees what it held.
inline constexpr Original<void(Ptr<NamedObject> object)> turning_object_deactivate{0x0007A020};

/// Lets the hero collect a pickup, and throws it out, flies it and lands it when it comes from another object.
inline constexpr Original<void(Ptr<NamedObject> object)> turning_object_update{0x0007A070};

/// Brings an object that waits hidden into the world; does nothing in any other state.
inline constexpr Original<void(Ptr<NamedObject> object)> turning_object_reveal{0x0007A6C0};

}  // namespace title
