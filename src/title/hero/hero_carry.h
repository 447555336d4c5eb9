// Lets the hero carry an object and put it into a socket, set it down or hold still with it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Binds the object to the hero and starts the animation that takes it up (state 39).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_carry_enter{0x0008D1E0};

/// Runs the carrying of an object by phases: take up, walk, put into a socket, hold still or set down (state 40).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_carry_update{0x0008D9B0};

}  // namespace title
