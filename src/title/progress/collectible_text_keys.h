// The texts of the image that collectible_texts reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Text item_10_name_key{0x200448, "item_10"};
inline constexpr Text item_8_name_key{0x20046C, "item_8"};
inline constexpr Text item_5_name_key{0x20047C, "item_5"};
inline constexpr Text item_2_name_key{0x20048C, "item_2"};

}  // namespace title
