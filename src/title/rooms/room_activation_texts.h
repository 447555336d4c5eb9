// The texts of the image that room_activation reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> released_part_13_name{0x208FE0};  // 27 characters

/// 23 characters; models that may be left out when a room's models are made again.
inline constexpr Ptr<char> released_part_1_name{0x209128};

inline constexpr Ptr<char> kept_instance_4_name{0x209940};

/// 34 characters; a door that is kept when a room is unloaded in part and has sounds of its own.
inline constexpr Ptr<char> special_door_prefix{0x209CAC};

inline constexpr Ptr<char> kept_instance_9_name{0x20E05C};
inline constexpr Ptr<char> kept_instance_8_name{0x20E088};
inline constexpr Ptr<char> kept_instance_7_name{0x20E0B4};
inline constexpr Ptr<char> kept_instance_6_name{0x20E0CC};
inline constexpr Ptr<char> kept_instance_5_name{0x20E0E4};
inline constexpr Ptr<char> kept_instance_3_name{0x20E104};
inline constexpr Ptr<char> kept_instance_2_name{0x20E11C};
inline constexpr Ptr<char> kept_instance_1_name{0x20E130};  // model that is kept when a room is unloaded in part

/// Object that is frozen apart from the others of its room.
inline constexpr Ptr<char> frozen_apart_name{0x20E148};

inline constexpr Ptr<char> skipped_instance_8_prefix{0x20E154};  // 26 characters
inline constexpr Ptr<char> skipped_instance_7_prefix{0x20E170};  // 27 characters
inline constexpr Ptr<char> skipped_instance_6_prefix{0x20E18C};  // 27 characters
inline constexpr Ptr<char> skipped_instance_5_prefix{0x20E1A8};  // 27 characters
inline constexpr Ptr<char> skipped_instance_4_prefix{0x20E1C4};  // 28 characters
inline constexpr Ptr<char> skipped_instance_3_prefix{0x20E1E4};  // 26 characters
inline constexpr Ptr<char> room_file_format{0x20E200};           // with the room's name

}  // namespace title
