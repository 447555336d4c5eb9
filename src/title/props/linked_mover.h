// An object that slides between two places when a weighted lift tells it to.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the record of a linked mover from its properties: mode, travel time and its two ends.
inline constexpr Original<void(Ptr<ActorRecord> mover)> linked_mover_create{0x000C3B00};

/// Sends a linked mover to its far end or back; in mode 1 starts its only trip.
inline constexpr Original<void(Ptr<ActorRecord> mover, bool to_far_end)> linked_mover_nudge{0x000C3C10};

/// Moves a linked mover for one frame along the line between its two ends.
inline constexpr Original<void(Ptr<ActorRecord> mover)> linked_mover_update{0x000C3C70};

}  // namespace title
