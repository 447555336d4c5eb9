// An enemy that stands still, fires at the hero and strikes him when he is near.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the record of a standing attacker with its action record, strike distance and time between shots.
inline constexpr Original<void(Ptr<ActorRecord> creature)> standing_attacker_create{0x000C4E60};

/// Runs a standing attacker for one frame: waiting, firing, striking the hero and vanishing after a hit.
inline constexpr Original<void(Ptr<ActorRecord> creature)> standing_attacker_update{0x000C4F90};

}  // namespace title
