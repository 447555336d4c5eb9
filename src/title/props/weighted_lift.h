// A lift that moves when the hero or something heavy stands on it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells who stands on the lift: 0 nobody, 1 a heavy object, 2 only the hero.
inline constexpr Original<u32(Ptr<ActorRecord> lift), Registers<EAX>> weighted_lift_find_weight{0x000C49B0};

/// Lists the objects that can stand on the lift: all heavy ones of the level, then the hero.
inline constexpr Original<void(Ptr<ActorRecord> lift), Registers<EAX>> weighted_lift_list_weights{0x000C4AE0};

/// Moves the lift for one frame; at either end plays its sound, nudges the linked mover and posts an event.
inline constexpr Original<void(Ptr<ActorRecord> lift)> weighted_lift_update{0x000C4B50};

/// Makes the record of a lift with its two ends, its linked mover and the list of what can stand on it.
inline constexpr Original<void(Ptr<ActorRecord> lift)> weighted_lift_create{0x000C4D80};

/// Frees the record at +224 of a lift; falling objects and linked movers have no release of their own and may share it.
inline constexpr Original<void(Ptr<ActorRecord> lift)> weighted_lift_release{0x000C5AA0};

}  // namespace title
