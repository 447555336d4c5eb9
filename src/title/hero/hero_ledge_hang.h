// Lets the hero hang from a ledge, also a moving one, climb up, shift to a wall or drop.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 18: takes over the stored hang record, places the hero and plays the grab animation.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_ledge_hang_enter{
    0x000841B0};

/// Runs hero state 18: the hero hangs from a ledge, climbs up, shifts to a wall or drops.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_ledge_hang_update{
    0x000842E0};

}  // namespace title
