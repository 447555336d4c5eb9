// The texts of the image that level_fixups reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> hero_equipment_5_suffix{0x205CE0};
inline constexpr Ptr<char> hero_equipment_4_suffix{0x205CF0};
inline constexpr Ptr<char> hero_equipment_7_suffix{0x205EEC};
inline constexpr Ptr<char> fixup_neighbour_6_name{0x209AF4};
inline constexpr Ptr<char> fixup_neighbour_5_name{0x209AF8};
inline constexpr Ptr<char> fixup_neighbour_4_name{0x209AFC};
inline constexpr Ptr<char> fixup_neighbour_3_name{0x209B00};
inline constexpr Ptr<char> fixup_neighbour_2_name{0x209B04};
inline constexpr Ptr<char> fixup_room_name{0x209B08};  // room that loses six neighbours
inline constexpr Ptr<char> fixup_neighbour_1_name{0x209B0C};
inline constexpr Ptr<char> patched_room_8_name{0x20DFBC};
inline constexpr Ptr<char> patched_room_7_name{0x20DFC8};
inline constexpr Ptr<char> patched_room_6_name{0x20DFD4};
inline constexpr Ptr<char> patched_room_5_name{0x20DFE0};
inline constexpr Ptr<char> patched_room_3_name{0x20DFEC};
inline constexpr Ptr<char> patched_room_4_name{0x20DFF8};
inline constexpr Ptr<char> patched_room_1_name{0x20E004};  // room of the level whose links are changed
inline constexpr Ptr<char> patched_room_2_name{0x20E010};
inline constexpr Ptr<char> hero_equipment_6_suffix{0x20E01C};
inline constexpr Ptr<char> hero_equipment_3_suffix{0x20E030};
inline constexpr Ptr<char> hero_equipment_2_suffix{0x20E040};
inline constexpr Ptr<char> hero_equipment_1_suffix{0x20E04C};  // part of the hero that is switched off in one level

}  // namespace title
