// The texts of the image that notice reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> notice_key_7{0x205828};
inline constexpr Ptr<char> notice_key_6{0x205840};
inline constexpr Ptr<char> notice_key_5{0x205858};
inline constexpr Ptr<char> notice_key_4{0x205870};
inline constexpr Ptr<char> notice_key_3{0x205888};
inline constexpr Ptr<char> notice_key_2{0x2058A0};
inline constexpr Ptr<char> notice_key_1{0x2058B8};
inline constexpr Ptr<char> first_challenge_key{0x205F40};  // notice for the first challenge item of the first day
inline constexpr Ptr<char> challenge_item_name{0x205F58};
inline constexpr Ptr<char> card_pack_name{0x205F88};
inline constexpr Ptr<char> card_name{0x205FA0};
inline constexpr Ptr<char> throwable_second_name{0x205FD0};
inline constexpr Ptr<char> throwable_name{0x205FE8};
inline constexpr Ptr<char> follower_name{0x206014};
inline constexpr Ptr<char> item_19_name{0x206044};
inline constexpr Ptr<char> item_18_name{0x206078};

}  // namespace title
