// Lists, for each frame, the objects around the hero that can be run into.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Enters the collidable objects of one room list in the frame's collider lists.
inline constexpr Original<void(Ptr<ListHead> objects)> collider_list_add_objects{0x000D9290};

/// Makes the three collider lists of this frame anew from the rooms around the hero.
inline constexpr Original<void()> collider_list_rebuild_all{0x000D9430};

}  // namespace title
