// The texts of the image that bean_counter reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Of the first kind of bean; those of the 16 others lie before them, one below the other.
inline constexpr Ptr<char> bean_1_name{0x1FA8CC};
inline constexpr Ptr<char> bean_1_caption_key{0x1FA9EC};  // at most 15 characters

}  // namespace title
