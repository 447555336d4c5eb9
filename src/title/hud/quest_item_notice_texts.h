// The texts of the image that quest_item_notice reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> continue_hint_key{0x1FB4BC};    // text under notices
inline constexpr Ptr<char> quest_text_33_key_3{0x1FC220};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_33_key_2{0x1FC240};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_33_key_1{0x1FC260};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_32_key_3{0x1FC280};  // text key, chosen by language; also of quest item 35
inline constexpr Ptr<char> quest_text_32_key_2{0x1FC2A0};  // text key, chosen by language; also of quest item 35
inline constexpr Ptr<char> quest_text_32_key_1{0x1FC2C0};  // text key, chosen by language; also of quest item 35
inline constexpr Ptr<char> quest_text_31_format{0x1FC2E0};
inline constexpr Ptr<char> quest_text_31_first_key{0x1FC2EC};
inline constexpr Ptr<char> quest_text_31_second_key{0x1FC308};
inline constexpr Ptr<char> quest_text_31_third_key{0x1FC324};
inline constexpr Ptr<char> quest_text_30_key{0x1FC340};    // text key; quest item 36 has the same text
inline constexpr Ptr<char> quest_text_29_key{0x1FC350};    // text key
inline constexpr Ptr<char> quest_text_28_key{0x1FC364};    // text key
inline constexpr Ptr<char> quest_text_27_key_3{0x1FC378};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_27_key_2{0x1FC390};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_27_key_1{0x1FC3A8};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_26_key{0x1FC3C0};    // text key
inline constexpr Ptr<char> quest_text_25_key{0x1FC3D8};    // text key

/// Each: text key, chosen by language.
inline constexpr Ptr<char> quest_text_23_key_3{0x1FC3EC};
inline constexpr Ptr<char> quest_text_23_key_2{0x1FC400};
inline constexpr Ptr<char> quest_text_23_key_1{0x1FC414};
inline constexpr Ptr<char> quest_text_22_key_3{0x1FC428};
inline constexpr Ptr<char> quest_text_22_key_2{0x1FC43C};
inline constexpr Ptr<char> quest_text_22_key_1{0x1FC450};

inline constexpr Ptr<char> quest_text_24_key{0x1FC464};    // text key
inline constexpr Ptr<char> quest_text_21_key{0x1FC478};    // text key
inline constexpr Ptr<char> quest_text_20_key{0x1FC490};    // text key
inline constexpr Ptr<char> quest_text_19_key{0x1FC4A4};    // text key
inline constexpr Ptr<char> quest_text_18_key_3{0x1FC4B8};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_18_key_2{0x1FC4D0};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_18_key_1{0x1FC4E8};  // text key, chosen by language
inline constexpr Ptr<char> quest_text_37_key{0x1FC500};    // text key
inline constexpr Ptr<char> quest_text_17_key{0x1FC518};    // text key
inline constexpr Ptr<char> quest_text_16_key{0x1FC528};    // text key
inline constexpr Ptr<char> quest_text_15_key{0x1FC544};    // text key; quest item 34 has the same text

/// Each: text key.
inline constexpr Ptr<char> quest_text_14_key{0x1FC55C};
inline constexpr Ptr<char> quest_text_13_key{0x1FC56C};
inline constexpr Ptr<char> quest_text_12_key{0x1FC580};
inline constexpr Ptr<char> quest_text_11_key{0x1FC594};
inline constexpr Ptr<char> quest_text_10_key{0x1FC5AC};
inline constexpr Ptr<char> quest_text_9_key{0x1FC5C4};
inline constexpr Ptr<char> quest_text_8_key{0x1FC5D4};
inline constexpr Ptr<char> quest_text_7_key{0x1FC5F0};
inline constexpr Ptr<char> quest_text_6_key{0x1FC608};
inline constexpr Ptr<char> quest_text_5_key{0x1FC61C};
inline constexpr Ptr<char> quest_text_4_key{0x1FC630};

inline constexpr Ptr<char> quest_text_3_key{0x1FC648};  // text key; quest item 38 has the same text
inline constexpr Ptr<char> quest_text_2_key{0x1FC660};  // text key
inline constexpr Ptr<char> quest_text_1_key{0x1FC674};  // text key
inline constexpr Ptr<char> quest_text_0_key{0x1FC684};  // text key
inline constexpr Ptr<char> quest_notice_title_key{0x1FC6BC};

}  // namespace title
