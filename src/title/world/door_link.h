// Builds the doors between the rooms of a level and opens them for scripts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Adds a room to side A of every door between two named rooms and returns it.
inline constexpr Original<Ptr<RoomRecord>(Ptr<char> room_a_name, Ptr<char> room_b_name, Ptr<char> object_name)>
    door_link_attach_to_side_a{0x000D7770};

/// Adds a room to side B of every door between two named rooms and returns it.
inline constexpr Original<Ptr<RoomRecord>(Ptr<char> room_a_name, Ptr<char> room_b_name, Ptr<char> object_name)>
    door_link_attach_to_side_b{0x000D77F0};

/// Starts the opening (0) or closing (1) sound at the door, as heard in the current room.
inline constexpr Original<void(Ptr<PortalLink> link, u32 side)> door_link_start_sound{0x000D7880};

/// Makes the door links of all rooms from the door objects of the level.
inline constexpr Original<void()> door_link_build_all{0x000D7980};

/// Starts to open the first door between two rooms with the given swing.
inline constexpr Original<void(Ptr<RoomRecord> room_a, Ptr<RoomRecord> room_b, f32 swing)> door_link_open{0x000D8150};

}  // namespace title
