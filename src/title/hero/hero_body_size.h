// Gives the hero's body its full size again once there is room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Grows the hero's body towards the requested half sizes as far as his surroundings leave room.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_body_size_update{
    0x0007D5F0};

}  // namespace title
