// The hero's idle animations and his glances at things near him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What he keeps while he idles. More may follow.
struct HeroIdleState {
    b8 plays;  // the animation was loaded, and has begun
};

/// Picks one of fifteen idle animations at random and loads its model.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_idle_enter{0x0008B9F0};

/// Plays the idle animation until the hero moves, casts or acts.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_idle_update{0x0008BAF0};

/// Turns the hero's head to the nearest object that draws his look while he is on the ground.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_glance_update{0x00090420};

}  // namespace title
