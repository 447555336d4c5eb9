// The texts of the image that pickup reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> card_property{0x204CEC};       // number of the card that an object holds
inline constexpr Ptr<char> prize_property{0x205948};      // name of what an object gives
inline constexpr Ptr<char> prize_cover_suffix{0x205954};  // part of the object that is switched off
inline constexpr Ptr<char> card_second_model_name{0x20595C};
inline constexpr Ptr<char> card_first_model_name{0x20596C};
inline constexpr Ptr<char> prize_script_name{0x205978};      // script of the object
inline constexpr Ptr<char> receive_model_name{0x205990};     // the hero's last model in states 44, 46 and 48
inline constexpr Ptr<char> prize_offset_property{0x20599C};  // where the prize is held
inline constexpr Ptr<char> prize_10_name{0x2059A8};          // entry 10 of the draw
inline constexpr Ptr<char> prize_9_name{0x2059B8};           // entry 9 of the draw
inline constexpr Ptr<char> prize_8_name{0x2059CC};           // entry 8 of the draw
inline constexpr Ptr<char> prize_7_name{0x2059D8};           // entry 7 of the draw
inline constexpr Ptr<char> prize_6_name{0x2059E4};           // entry 6 of the draw
inline constexpr Ptr<char> prize_5_name{0x2059F0};           // entry 5 of the draw
inline constexpr Ptr<char> prize_4_name{0x2059FC};           // entry 4 of the draw
inline constexpr Ptr<char> prize_3_name{0x205A04};           // entry 3 of the draw
inline constexpr Ptr<char> prize_2_name{0x205A14};           // entry 2 of the draw
inline constexpr Ptr<char> prize_1_name{0x205A20};           // entry 1 of the draw
inline constexpr Ptr<char> prize_0_name{0x205A2C};           // entry 0 of the draw

/// Name of what the object gives when sure_prize_count_property is above 0.5.
inline constexpr Ptr<char> sure_prize_property{0x205A3C};

inline constexpr Ptr<char> sure_prize_count_property{0x205A50};
inline constexpr Ptr<char> card_prize_name{0x205A5C};  // one card
inline constexpr Ptr<char> search_model_4_name{0x205A78};
inline constexpr Ptr<char> search_model_3_name{0x205A8C};
inline constexpr Ptr<char> search_model_2_name{0x205A9C};
inline constexpr Ptr<char> search_model_1_name{0x205AAC};
inline constexpr Ptr<char> card_pack_prize_name{0x205F68};  // five cards
inline constexpr Ptr<char> throwable_prize_name{0x205FB0};
inline constexpr Ptr<char> follower_prize_name{0x205FFC};
inline constexpr Ptr<char> item_19_prize_name{0x206024};
inline constexpr Ptr<char> item_18_prize_name{0x206058};
inline constexpr Ptr<char> item_20_prize_name{0x2060B8};
inline constexpr Ptr<char> item_16_prize_name{0x2060D0};
inline constexpr Ptr<char> item_17_prize_4_name{0x2060E8};
inline constexpr Ptr<char> item_17_prize_3_name{0x206104};
inline constexpr Ptr<char> item_17_prize_2_name{0x206120};
inline constexpr Ptr<char> item_17_prize_1_name{0x206138};

}  // namespace title
