// Follows the places of three things of one level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// At the start of its level: finds the three parts, and parts rooms that do not see one another.
void tracked_parts_set_up();

/// Keeps the world position of the three tracked parts up to date.
void tracked_parts_update();

/// Hangs the marked objects of a room under its frame before it is switched off, wherever they have gone.
void tracked_parts_adopt_objects(Ptr<RoomRecord> room, u32 user_word);

/// Called when a room is switched on. Only the image knows what for.
inline constexpr Original<void(Ptr<RoomRecord> room, u32 user)> tracked_parts_room_activated{0x000D6740};

/// Null when the level has none of that name.
inline constexpr Array<Ptr<RoomInstance>, 3> tracked_parts{held<0x340290>};

}  // namespace title
