// The texts of the image that level_save_screen reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Key of a text of the save screens; what it says is in the image only.
inline constexpr Ptr<char> save_text_1_key{0x1FB654};

inline constexpr Ptr<char> save_text_2_key{0x1FB670};
inline constexpr Ptr<char> save_text_3_key{0x1FB67C};
inline constexpr Ptr<char> save_notice_key{0x1FB6CC};  // message of the save screens
inline constexpr Ptr<char> save_text_4_key{0x1FB73C};
inline constexpr Ptr<char> save_text_5_key{0x1FB760};
inline constexpr Ptr<char> save_text_6_key{0x1FB774};
inline constexpr Ptr<char> save_text_7_key{0x1FB78C};
inline constexpr Ptr<char> save_text_8_key{0x1FB794};
inline constexpr Ptr<char> button_hint_key{0x1FB7AC};  // label beside a button icon
inline constexpr Ptr<char> save_retry_key{0x1FB7B4};   // first answer under save_notice_key
inline constexpr Ptr<char> save_text_9_key{0x1FB7D0};
inline constexpr Ptr<char> save_text_10_key{0x1FB808};
inline constexpr Ptr<char> save_text_11_key{0x1FB81C};
inline constexpr Ptr<char> select_caption_key{0x1FB834};  // caption under selections
inline constexpr Ptr<char> save_text_13_key{0x1FB84C};
inline constexpr Ptr<char> yes_key{0x1FB8A8};                     // first answer of a question
inline constexpr Ptr<char> save_no_key{0x1FB8AC};                 // answer of a question
inline constexpr Ptr<char> save_picture_name_format_1{0x201914};  // by platform
inline constexpr Ptr<char> save_text_15_key{0x201934};
inline constexpr Ptr<char> save_text_16_key{0x201954};
inline constexpr Ptr<char> save_text_17_key{0x201974};
inline constexpr Ptr<char> save_give_up_key{0x201994};  // second answer under save_notice_key
inline constexpr Ptr<char> save_text_18_key{0x2019AC};

}  // namespace title
