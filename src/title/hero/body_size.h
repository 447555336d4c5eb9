// Gives the hero's body its full size again once there is room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Grows the hero's body towards the requested half sizes as far as his surroundings leave room.
void hero_body_size_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

inline constexpr Ptr<Vec3> requested_half_extents{0x33E080};  // of the hero's body, which grows as far as there is room
inline constexpr Ptr<b8> body_size_is_requested{0x33E0A8};    // requested_half_extents wait to be reached

}  // namespace title
