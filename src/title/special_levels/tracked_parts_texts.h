// The texts of the image that tracked_parts reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Gives names to the addresses of the room and part names that the set-up of the tracked parts
// looks up. Only addresses stand here; tracked_parts.cpp repeats them together with their words,
// so both places must agree.
inline constexpr Ptr<char> third_tracked_part_name{0x209A0C};
inline constexpr Ptr<char> second_tracked_part_name{0x209A34};
inline constexpr Ptr<char> tracked_parts_room_name{0x209A5C};
// The neighbours follow their addresses upwards, so their numbers run down from 9.
inline constexpr Ptr<char> unlinked_neighbour_9_name{0x209A68};
inline constexpr Ptr<char> unlinked_neighbour_8_name{0x209A74};
inline constexpr Ptr<char> unlinked_neighbour_7_name{0x209A80};
inline constexpr Ptr<char> unlinked_neighbour_6_name{0x209A8C};
inline constexpr Ptr<char> unlinked_neighbour_5_name{0x209A98};
inline constexpr Ptr<char> unlinked_neighbour_4_name{0x209AA4};
inline constexpr Ptr<char> unlinked_neighbour_3_name{0x209AB0};
inline constexpr Ptr<char> unlinked_neighbour_2_name{0x209ABC};
inline constexpr Ptr<char> unlinked_room_name{0x209AC8};  // room that loses nine neighbours
inline constexpr Ptr<char> unlinked_neighbour_1_name{0x209AD4};

}  // namespace title
