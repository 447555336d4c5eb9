// Disables, closes, opens and releases the doors between two rooms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stops the door sounds of every room and frees all door links at level end.
inline constexpr Original<void()> door_link_release_all{0x000D6920};

/// Disables or enables every door between two rooms; an open door is disabled once it has closed.
inline constexpr Original<void(Ptr<RoomRecord> a, Ptr<RoomRecord> b, bool disabled)> door_link_set_disabled{0x000D69F0};

/// Starts to close the first door between two rooms.
inline constexpr Original<void(Ptr<RoomRecord> a, Ptr<RoomRecord> b)> door_link_start_closing{0x000D6AE0};

/// Shows the door frames between two rooms and keeps the door update from changing them.
inline constexpr Original<void(Ptr<RoomRecord> a, Ptr<RoomRecord> b)> door_link_keep_open{0x000D6B50};

/// Hides the door frames between two rooms and keeps the door update from changing them.
inline constexpr Original<void(Ptr<RoomRecord> a, Ptr<RoomRecord> b)> door_link_keep_shut{0x000D6BE0};

}  // namespace title
