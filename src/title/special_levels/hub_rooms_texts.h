// The texts of the image that hub_rooms reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> hub_floors_room_name{0x1FABF8};  // the hub's tall room with eight floors
inline constexpr Ptr<char> hub_room_13_3_name{0x200874};
inline constexpr Ptr<char> hub_room_13_7_name{0x2008BC};

/// Room of the hub's group 13, as hub_rooms_link_group_13 takes them.
inline constexpr Ptr<char> hub_room_13_1_name{0x2008C4};

inline constexpr Ptr<char> hub_room_13_5_name{0x2008E0};
inline constexpr Ptr<char> hub_room_12_12_name{0x200AB0};
inline constexpr Ptr<char> hub_room_12_13_name{0x200ABC};
inline constexpr Ptr<char> live_picture_room_name{0x200AE8};  // room whose picture shows a live view

/// Room of the hub's group 7, as hub_rooms_link_group_7 takes them.
inline constexpr Ptr<char> hub_room_7_1_name{0x200B74};

/// Room of the hub's group 6, as hub_rooms_link_group_6 takes them.
inline constexpr Ptr<char> hub_room_6_1_name{0x200B90};

/// Room of the hub's group 5, as hub_rooms_link_group_5 takes them.
inline constexpr Ptr<char> hub_room_5_1_name{0x200BAC};

inline constexpr Ptr<char> hub_room_4_2_name{0x200BBC};

/// Room of the hub's group 2, as hub_rooms_link_group_2 takes them.
inline constexpr Ptr<char> hub_room_2_1_name{0x200BF0};

inline constexpr Ptr<char> hub_room_2_2_name{0x200C00};

/// Room of the hub's group 3, as hub_rooms_link_group_3 takes them.
inline constexpr Ptr<char> hub_room_3_1_name{0x200C18};

inline constexpr Ptr<char> hub_room_3_2_name{0x200C28};
inline constexpr Ptr<char> hub_room_9_4_name{0x200C8C};
inline constexpr Ptr<char> hub_room_9_5_name{0x200C9C};
inline constexpr Ptr<char> hub_room_9_6_name{0x200CB4};
inline constexpr Ptr<char> hub_room_9_7_name{0x200CC4};
inline constexpr Ptr<char> hub_room_9_8_name{0x200CD4};
inline constexpr Ptr<char> hub_room_9_11_name{0x200CF4};
inline constexpr Ptr<char> hub_room_9_12_name{0x200D04};
inline constexpr Ptr<char> hub_room_9_9_name{0x200D14};
inline constexpr Ptr<char> hub_room_9_10_name{0x200D28};
inline constexpr Ptr<char> hub_room_9_2_name{0x200D3C};
inline constexpr Ptr<char> hub_room_9_3_name{0x200D4C};

/// Room of the hub's group 11, as hub_rooms_link_group_11 takes them.
inline constexpr Ptr<char> hub_room_11_1_name{0x200D60};

inline constexpr Ptr<char> hub_room_11_2_name{0x200D88};
inline constexpr Ptr<char> first_cut_room_name{0x200DD4};  // room whose frame links to the second one are cut
inline constexpr Ptr<char> hub_room_5_2_name{0x200E18};
inline constexpr Ptr<char> hub_room_8_6_name{0x200E90};
inline constexpr Ptr<char> hub_room_11_3_name{0x2093DC};

/// Room of the hub's group 4, as hub_rooms_link_group_4 takes them.
inline constexpr Ptr<char> hub_room_4_1_name{0x20D420};

/// Room of the hub's group 8, as hub_rooms_link_group_8 takes them.
inline constexpr Ptr<char> hub_room_8_1_name{0x20D438};

inline constexpr Ptr<char> hub_room_2_4_name{0x20D460};
inline constexpr Ptr<char> hub_room_2_6_name{0x20D46C};
inline constexpr Ptr<char> hub_room_2_5_name{0x20D478};
inline constexpr Ptr<char> hub_room_2_3_name{0x20D490};
inline constexpr Ptr<char> hub_room_3_3_name{0x20D4E8};
inline constexpr Ptr<char> hub_room_3_4_name{0x20D4F4};
inline constexpr Ptr<char> hub_room_3_5_name{0x20D500};
inline constexpr Ptr<char> hub_room_4_4_name{0x20D578};
inline constexpr Ptr<char> hub_room_4_3_name{0x20D584};
inline constexpr Ptr<char> hub_room_5_3_name{0x20D5AC};
inline constexpr Ptr<char> hub_room_8_8_name{0x20D5D8};
inline constexpr Ptr<char> hub_room_8_7_name{0x20D608};
inline constexpr Ptr<char> hub_room_8_2_name{0x20D62C};
inline constexpr Ptr<char> hub_room_8_5_name{0x20D63C};
inline constexpr Ptr<char> hub_room_8_4_name{0x20D64C};
inline constexpr Ptr<char> hub_room_8_3_name{0x20D65C};
inline constexpr Ptr<char> hub_room_11_4_name{0x20D66C};

/// Room of the hub's group 10, as hub_rooms_link_group_10 takes them.
inline constexpr Ptr<char> hub_room_10_1_name{0x20D690};

inline constexpr Ptr<char> hub_room_13_2_name{0x20D6A4};
inline constexpr Ptr<char> hub_room_12_7_name{0x20D6C8};
inline constexpr Ptr<char> hub_room_12_8_name{0x20D6E4};
inline constexpr Ptr<char> hub_room_12_9_name{0x20D6F4};
inline constexpr Ptr<char> hub_room_12_11_name{0x20D704};
inline constexpr Ptr<char> hub_room_12_6_name{0x20D714};
inline constexpr Ptr<char> hub_room_12_10_name{0x20D724};
inline constexpr Ptr<char> hub_room_12_5_name{0x20D734};
inline constexpr Ptr<char> hub_room_12_14_name{0x20D740};
inline constexpr Ptr<char> hub_room_12_4_name{0x20D750};
inline constexpr Ptr<char> hub_room_12_3_name{0x20D760};
inline constexpr Ptr<char> hub_room_12_2_name{0x20D774};

/// Room of the hub's group 12, as hub_rooms_link_group_12 takes them.
inline constexpr Ptr<char> hub_room_12_1_name{0x20D7A4};

inline constexpr Ptr<char> hub_room_11_5_name{0x20D7E4};
inline constexpr Ptr<char> hub_room_11_6_name{0x20D7F0};
inline constexpr Ptr<char> sky_room_name{0x20D834};  // room of the sub-level from which the sky model is taken
inline constexpr Ptr<char> hub_room_13_8_name{0x20D83C};
inline constexpr Ptr<char> hub_room_13_6_name{0x20D844};
inline constexpr Ptr<char> hub_room_13_4_name{0x20D84C};
inline constexpr Ptr<char> second_sky_model_name{0x20D85C};
inline constexpr Ptr<char> first_sky_model_name{0x20D878};  // model of the sky room that is made free-standing
inline constexpr Ptr<char> hub_stand_in_name{0x20D894};     // object drawn in place of those that face the camera
inline constexpr Ptr<char> hidden_picture_name{0x20D8AC};   // model of the live picture room that is hidden

}  // namespace title
