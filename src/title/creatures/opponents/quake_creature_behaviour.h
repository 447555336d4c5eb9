// Makes the quake creature walk, stamp, attack and seize the hero, frame by frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the creature's 45-state behaviour once per frame and places it.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_update{0x000BAF70};

inline constexpr Number negative_turn_step{0x206D60, -0.05};
inline constexpr Number turn_step{0x206D64, 0.05};  // radians by which characters turn in a frame

}  // namespace title
