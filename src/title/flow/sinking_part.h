// Lets one part of a level sink out of sight and remembers it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Finds the sinking part when its room is activated and puts a sunk one at its saved place.
inline constexpr Original<void(Ptr<RoomRecord> room)> sinking_part_room_activated{0x000D60F0};

/// Forgets the sinking part when its room is deactivated.
inline constexpr Original<void(Ptr<RoomRecord> room)> sinking_part_room_deactivated{0x000D6180};

/// Level set-up that takes one room part out as the view-attached frame, removes ten room links and registers the room
/// callbacks.
inline constexpr Original<void()> sinking_part_set_up{0x000D61B0};

/// Moves the view-attached frame and lowers the sinking part until its time is over.
inline constexpr Original<void()> sinking_part_update{0x000D65B0};

/// Starts the timed sinking of the part.
inline constexpr Original<void()> sinking_part_start{0x000D6620};

}  // namespace title
