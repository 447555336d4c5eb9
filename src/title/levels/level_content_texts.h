// The texts of the image that level_content reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> sub_level_room_6_name{0x20087C};
inline constexpr Ptr<char> sub_level_room_3_name{0x200880};

/// Rooms that are switched on or off when a sub-level comes or goes.
inline constexpr Ptr<char> sub_level_room_2_name{0x20088C};

inline constexpr Ptr<char> sub_level_room_4_name{0x200898};
inline constexpr Ptr<char> sub_level_room_5_name{0x2008B4};
inline constexpr Ptr<char> sub_level_room_9_name{0x2008F8};
inline constexpr Ptr<char> sub_level_room_7_name{0x200908};
inline constexpr Ptr<char> hero_flight_part_suffix{0x205368};  // part of the hero that stays on only in level 27
inline constexpr Ptr<char> hero_level_29_part_4_suffix{0x207498};
inline constexpr Ptr<char> hero_level_29_part_3_suffix{0x2074A8};
inline constexpr Ptr<char> hero_level_29_part_2_suffix{0x2074B8};
inline constexpr Ptr<char> hero_level_29_part_1_suffix{0x2074C8};  // part of the hero that stays on only in level 29

/// Object that is frozen apart from the others of its room.
inline constexpr Ptr<char> first_companion_name{0x2085A0};

/// Part of the hero's model that is hidden at level set-up.
inline constexpr Ptr<char> carried_lamp_name{0x208AC4};

inline constexpr Ptr<char> companion_frame_name{0x208DE4};  // hidden at level set-up
inline constexpr Ptr<char> hero_hidden_frame_2_name{0x209B44};
inline constexpr Ptr<char> sub_level_room_8_name{0x20D804};
inline constexpr Ptr<char> hero_spare_part_suffix{0x20DA54};    // part of the hero that is always switched off at first
inline constexpr Ptr<char> hero_level_6_part_suffix{0x20DA60};  // part of the hero that stays on only in level 6
inline constexpr Ptr<char> hero_hidden_frame_3_name{0x20DA70};

/// Looked up when there is no object of the first name.
inline constexpr Ptr<char> second_hero_target_root_name{0x20DA78};

inline constexpr Ptr<char> hero_target_root_name{0x20DA98};
inline constexpr Ptr<char> long_prefix_property{0x20DAA8};  // 1 when the level's file begins with long_level_prefix

}  // namespace title
