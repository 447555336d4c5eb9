// Prepares the hub's rooms: what can be seen from where, which doors are open, and the sky model.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

// These name some 500 links of the hub's rooms, which are written nowhere else.

/// Finds the hub's eight floor rooms and edits the lists of the room that holds them.
inline constexpr Original<void()> hub_rooms_link_floors{0x001434B0};

/// Edits the visibility and door lists of the hub's second group of rooms (six rooms).
inline constexpr Original<void()> hub_rooms_link_group_2{0x001435E0};

/// Edits the visibility and door lists of the hub's third group of rooms (five rooms).
inline constexpr Original<void()> hub_rooms_link_group_3{0x001438D0};

/// Edits the visibility and door lists of the hub's fourth group of rooms (four rooms).
inline constexpr Original<void()> hub_rooms_link_group_4{0x00143C20};

/// Edits the visibility and door lists of the hub's fifth group of rooms (three rooms).
inline constexpr Original<void()> hub_rooms_link_group_5{0x00143DC0};

/// Removes eight links of the hub's sixth group (one room).
inline constexpr Original<void()> hub_rooms_link_group_6{0x00143F80};

/// Removes eight links of the hub's seventh group (one room).
inline constexpr Original<void()> hub_rooms_link_group_7{0x00144000};

/// Edits the visibility and door lists of the hub's eighth group of rooms (seven rooms).
inline constexpr Original<void()> hub_rooms_link_group_8{0x00144080};

/// Edits the visibility and door lists of the hub's ninth group of rooms (twelve rooms).
inline constexpr Original<void()> hub_rooms_link_group_9{0x00144350};

/// Edits the visibility and door lists of the hub's tenth group of rooms (four rooms).
inline constexpr Original<void()> hub_rooms_link_group_10{0x001448A0};

/// Edits the visibility lists of the hub's twelfth group of rooms (fourteen rooms).
inline constexpr Original<void()> hub_rooms_link_group_12{0x00144AB0};

/// Edits the visibility and door lists of the hub's eleventh group of rooms (five rooms).
inline constexpr Original<void()> hub_rooms_link_group_11{0x00144CD0};

/// Edits the lists around one room of the hub, with a variant for level 21.
inline constexpr Original<void()> hub_rooms_link_group_13{0x00144F10};

/// Closes the openings between two rooms of the hub in both directions.
void hub_rooms_cut_frame_links();

/// Turns a model of the sky room into the free-standing sky.
void hub_rooms_promote_sky_model();

/// Sets the hub's key rooms, lists and models up for the level.
void hub_rooms_set_up();

inline constexpr Array<Ptr<RoomRecord>, 10> hub_floor_rooms{held<0x356750>};  // the last two are always null
inline constexpr Ptr<Ptr<NamedObject>> hub_stand_in{held<0x356920>};
inline constexpr Ptr<Ptr<RoomRecord>> hub_entry_room{held<0x356924>};
inline constexpr Ptr<Ptr<RoomRecord>> hub_floors_room{held<0x356928>};
inline constexpr Ptr<Ptr<ModelInstance>> hub_sky_model{held<0x356930>};  // null: none

inline constexpr Array<const Ptr<char>, 8> hub_floor_room_names{0x21B7C8};  // from the lowest floor up

inline constexpr Text hub_floors_room_name{0x1FABF8, "stairs"};  // the hub's tall room with eight floors
inline constexpr Text sky_room_name{0x20D834, "sky"};  // room of the sub-level from which the sky model is taken
inline constexpr Text second_sky_model_name{0x20D85C, "sky model b"};

inline constexpr Text hub_entry_room_name{0x200C60, "grounds"};

}  // namespace title
