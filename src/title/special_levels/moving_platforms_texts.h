// The texts of the image that moving_platforms reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> arrival_sound_format{0x207A48};  // takes 0 to 3
inline constexpr Ptr<char> slide_sound_format{0x207A68};    // takes 0 to 4
inline constexpr Ptr<char> turn_sound_name{0x207A88};
inline constexpr Ptr<char> turn_clear_box_name{0x207AA8};
inline constexpr Ptr<char> turn_call_box_name{0x207AC0};
inline constexpr Ptr<char> turn_return_box_name{0x207AD8};
inline constexpr Ptr<char> slide_q_call_box_format{0x207AF0};   // takes the number of the sliding mover
inline constexpr Ptr<char> slide_p_call_box_format{0x207B0C};   // takes the number of the sliding mover
inline constexpr Ptr<char> second_hold_box_format{0x207B24};    // takes two numbers, 0 or 1
inline constexpr Ptr<char> first_hold_box_format{0x207B40};     // takes two numbers, 0 or 1
inline constexpr Ptr<char> slide_q_clear_box_format{0x207B5C};  // takes the number of the sliding mover
inline constexpr Ptr<char> slide_p_clear_box_format{0x207B78};  // takes the number of the sliding mover
inline constexpr Ptr<char> marked_part_3_name{0x207B90};        // part of the room whose frame flag 0 is set
inline constexpr Ptr<char> marked_part_2_name{0x207BAC};        // likewise
inline constexpr Ptr<char> marked_part_1_name{0x207BC8};        // likewise

}  // namespace title
