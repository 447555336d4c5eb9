// Makes the quake creature walk, stamp, attack and seize the hero, frame by frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the creature's 45-state behaviour once per frame and places it.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_update{0x000BAF70};

}  // namespace title
