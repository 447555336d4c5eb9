// Finds the parts of an object, such as the leaves of a door, by owner and name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the owner's part of that name, the owner for an empty suffix, or 0.
inline constexpr Original<Ptr<NamedObject>(Ptr<NamedObject> owner, Ptr<char> suffix)> named_object_find_part{
    0x00024F30};

/// Tells whether the object is an immediate part under the prefix.
inline constexpr Original<bool(Ptr<char> prefix, Ptr<NamedObject> object)> named_object_is_part{0x00025680};

}  // namespace title
