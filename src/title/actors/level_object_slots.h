// Looks up, at level start, the few named objects that other actor code watches during the level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the volume, object and instance that the actor framework watches in this level and stores them in three
/// slots.
inline constexpr Original<void()> level_object_slots_fill{0x00056AD0};

}  // namespace title
