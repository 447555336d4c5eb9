// The texts of the image that hub_rooms reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> hub_floors_room_name{0x1FABF8};    // the hub's tall room with eight floors
inline constexpr Ptr<char> live_picture_room_name{0x200AE8};  // room whose picture shows a live view
inline constexpr Ptr<char> first_cut_room_name{0x200DD4};     // room whose frame links to the second one are cut
inline constexpr Ptr<char> sky_room_name{0x20D834};           // room of the sub-level from which the sky model is taken
inline constexpr Ptr<char> second_sky_model_name{0x20D85C};
inline constexpr Ptr<char> first_sky_model_name{0x20D878};  // model of the sky room that is made free-standing
inline constexpr Ptr<char> hub_stand_in_name{0x20D894};     // object drawn in place of those that face the camera
inline constexpr Ptr<char> hidden_picture_name{0x20D8AC};   // model of the live picture room that is hidden

/// Rooms of the hub by their group and place in it, as hub_rooms_link_group_2 to _13 take them.
inline constexpr Ptr<char> hub_room_2_2_name{0x200C00};
inline constexpr Ptr<char> hub_room_4_1_name{0x20D420};
inline constexpr Ptr<char> hub_room_4_2_name{0x200BBC};
inline constexpr Ptr<char> hub_room_8_1_name{0x20D438};
inline constexpr Ptr<char> hub_room_8_2_name{0x20D62C};
inline constexpr Ptr<char> hub_room_8_8_name{0x20D5D8};
inline constexpr Ptr<char> hub_room_9_7_name{0x200CC4};
inline constexpr Ptr<char> hub_room_11_3_name{0x2093DC};
inline constexpr Ptr<char> hub_room_11_5_name{0x20D7E4};
inline constexpr Ptr<char> hub_room_11_6_name{0x20D7F0};
inline constexpr Ptr<char> hub_room_13_1_name{0x2008C4};
inline constexpr Ptr<char> hub_room_13_2_name{0x20D6A4};
inline constexpr Ptr<char> hub_room_13_3_name{0x200874};
inline constexpr Ptr<char> hub_room_13_4_name{0x20D84C};
inline constexpr Ptr<char> hub_room_13_5_name{0x2008E0};
inline constexpr Ptr<char> hub_room_13_6_name{0x20D844};
inline constexpr Ptr<char> hub_room_13_7_name{0x2008BC};
inline constexpr Ptr<char> hub_room_13_8_name{0x20D83C};

}  // namespace title
