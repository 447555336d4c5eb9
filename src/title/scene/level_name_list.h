// Tells whether an object's name is on the list of the current level, so that its light and shadow are refreshed less
// often.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when the name is on the current level's list or on the common list.
inline constexpr Original<bool(Ptr<char> name)> level_name_list_contains{0x000F26F0};

}  // namespace title
