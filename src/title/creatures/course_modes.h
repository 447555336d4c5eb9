// Moves the thing that the flying hero chases along its own path, and puts a hero who is stuck back on his.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves the chased object along its path at a speed that fits its lead over the hero, with four animations.
inline constexpr Original<void(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    flight_course_4_update{0x0006A390};

/// Moves the chased object ahead of the hero, ends the course when he is too far behind, and puts him back on his path
/// when he is stuck.
inline constexpr Original<void(Ptr<NamedObject> guide, Ptr<ActorRecord> hero, Ptr<HeroController> controller)>
    flight_course_1_update{0x0006E890};

}  // namespace title
