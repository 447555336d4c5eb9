// Finds and frees the hero's controller, the record with which his states work.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Releases the hero's prop models, head turn and controller record when he leaves the level.
inline constexpr Original<void(Ptr<ActorRecord> hero)> hero_controller_destroy{0x00091150};

/// Returns the controller of the current hero; 0 when there is no hero.
inline constexpr Original<Ptr<HeroController>()> hero_controller_get{0x00091650};

}  // namespace title
