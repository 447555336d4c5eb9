// Declares the hero's private record: state word, scratch area of the states, offers raised by the states and constants
// measured at level start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases the hero's prop models, head turn and controller record when he leaves the level.
inline constexpr Original<void(Ptr<ActorRecord> hero)> hero_controller_destroy{0x00091150};

/// Returns the controller of the current hero; 0 when there is no hero.
inline constexpr Original<Ptr<HeroController>()> hero_controller_get{0x00091650};

}  // namespace title
