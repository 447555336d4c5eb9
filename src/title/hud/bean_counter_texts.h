// The texts of the image that bean_counter reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> bean_17_name{0x1FA78C};
inline constexpr Ptr<char> bean_16_name{0x1FA7A0};
inline constexpr Ptr<char> bean_15_name{0x1FA7B4};
inline constexpr Ptr<char> bean_14_name{0x1FA7C8};
inline constexpr Ptr<char> bean_13_name{0x1FA7DC};
inline constexpr Ptr<char> bean_12_name{0x1FA7F0};
inline constexpr Ptr<char> bean_11_name{0x1FA804};
inline constexpr Ptr<char> bean_10_name{0x1FA818};
inline constexpr Ptr<char> bean_9_name{0x1FA82C};
inline constexpr Ptr<char> bean_8_name{0x1FA840};
inline constexpr Ptr<char> bean_7_name{0x1FA854};
inline constexpr Ptr<char> bean_6_name{0x1FA868};
inline constexpr Ptr<char> bean_5_name{0x1FA87C};
inline constexpr Ptr<char> bean_4_name{0x1FA890};
inline constexpr Ptr<char> bean_3_name{0x1FA8A4};
inline constexpr Ptr<char> bean_2_name{0x1FA8B8};  // at most 19 characters
inline constexpr Ptr<char> bean_1_name{0x1FA8CC};
inline constexpr Ptr<char> bean_17_caption_key{0x1FA8EC};
inline constexpr Ptr<char> bean_16_caption_key{0x1FA8FC};
inline constexpr Ptr<char> bean_15_caption_key{0x1FA90C};
inline constexpr Ptr<char> bean_14_caption_key{0x1FA91C};
inline constexpr Ptr<char> bean_13_caption_key{0x1FA92C};
inline constexpr Ptr<char> bean_12_caption_key{0x1FA93C};
inline constexpr Ptr<char> bean_11_caption_key{0x1FA94C};
inline constexpr Ptr<char> bean_10_caption_key{0x1FA95C};
inline constexpr Ptr<char> bean_9_caption_key{0x1FA96C};
inline constexpr Ptr<char> bean_8_caption_key{0x1FA97C};
inline constexpr Ptr<char> bean_7_caption_key{0x1FA98C};
inline constexpr Ptr<char> bean_6_caption_key{0x1FA99C};
inline constexpr Ptr<char> bean_5_caption_key{0x1FA9AC};
inline constexpr Ptr<char> bean_4_caption_key{0x1FA9BC};
inline constexpr Ptr<char> bean_3_caption_key{0x1FA9CC};
inline constexpr Ptr<char> bean_2_caption_key{0x1FA9DC};
inline constexpr Ptr<char> bean_1_caption_key{0x1FA9EC};  // at most 15 characters

}  // namespace title
