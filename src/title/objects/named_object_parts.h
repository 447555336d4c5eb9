// Finds the parts of an object, such as the leaves of a door, by owner and name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the owner's part of that name, the owner for an empty suffix, or null. Also finds parts of parts.
Ptr<NamedObject> named_object_find_part(Ptr<NamedObject> owner, Ptr<char> suffix);

/// Tells whether the object is an immediate part under the prefix, which is its owner's name with the separator.
bool named_object_is_part(Ptr<char> prefix, Ptr<NamedObject> object);

/// Does something to each immediate part of an object. The parts may be released by that.
void named_object_for_each_part(Ptr<NamedObject> owner, void (*action)(Ptr<NamedObject> part));

}  // namespace title
