// Tells whether an object's name is on the list of the current level, so that its light and shadow are refreshed less
// often.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Whether an object of that name stands still in the current level.
bool is_still_object(Ptr<char> name);

/// By level number from level 6 on: which place of still_object_lists the level has.
inline constexpr Array<const u8, 62> still_object_list_numbers{0xF3F78};
inline constexpr Array<const u32, 9> still_object_lists{0xF3F54};

}  // namespace title
