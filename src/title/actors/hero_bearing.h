// Tells a character where the hero is and whether the two touch.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Where the hero stands. His body can be beside it in an animation: see actor_position.
const Vec3& hero_position();

/// Returns the heading angle from the character to the hero.
f64 hero_bearing_heading(Ptr<ActorRecord> character);

/// Tells whether the character and the hero touch.
bool hero_bearing_touches(Ptr<ActorRecord> character);

/// Gives the hero's reference point in the world, taken at height 0 of the hero's frame.
void hero_bearing_point(Vec3& out);

}  // namespace title
