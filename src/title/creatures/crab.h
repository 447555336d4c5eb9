// Runs the crab, which wanders, bites, shoots, jumps away when a spell hits it and can be thrown.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a crab its controller, loads its fifteen animations and adds its walker.
inline constexpr Original<void(Ptr<ActorRecord> crab)> crab_create{0x00066240};

/// Removes the walker of a crab, releases two of its models and frees its controller.
inline constexpr Original<void(Ptr<ActorRecord> crab)> crab_release{0x000664F0};

/// Sets up the arc on which the crab is thrown through the air.
inline constexpr Original<void(Ptr<ActorRecord> crab, Ptr<CreatureController> controller, const CrabThrowTarget& target,
                               u32 variant)>
    crab_throw_start{0x00066670};

/// Runs the crab for one frame: hit message, sight of the hero, one of twelve states and its placement.
inline constexpr Original<void(Ptr<ActorRecord> crab)> crab_update{0x00067380};

}  // namespace title
