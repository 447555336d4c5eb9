// Keeps the table of a level's objects and finds them by name.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the level object of that name, understanding the two player forms, or 0.
inline constexpr Original<Ptr<NamedObject>(Ptr<char> name)> named_object_find{0x00024E10};

/// Second entry of named_object_find with the same result.
inline constexpr Original<Ptr<NamedObject>(Ptr<char> name)> named_object_find_entry{0x000254D0};

}  // namespace title
