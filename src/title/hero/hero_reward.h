// Lets the hero have an empty item filled at an object.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts hero state 64, in which an object fills an item for him, and fires the object's triggers.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_reward_enter{0x0007DC90};

/// Runs hero state 64: moves him to the object and exchanges item 26 for 33 or item 21 for 34 at the end.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_reward_update{0x0007DD80};

}  // namespace title
