// Looks up, at level start, the few named objects that other actor code watches during the level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Finds them, and closes the way to the ferry in the light lesson.
void level_object_slots_fill();

/// Object on which the hero runs differently; null once he has been there.
inline constexpr Ptr<Ptr<NamedObject>> ferry_trigger{held<0x331B00>};

/// The one volume that is looked up at every level start; null when the level has none.
inline constexpr Ptr<Ptr<EntityVolume>> level_volume{held<0x331B04>};

/// Level 12: room part that shots and the camera ignore; null elsewhere.
inline constexpr Ptr<Ptr<RoomInstance>> probe_ignored_instance{held<0x33ED6C>};

/// Part of a room in the bounce lesson that shots and the camera ignore.
inline constexpr Text see_through_part_name{0x204364, "pane"};

}  // namespace title
