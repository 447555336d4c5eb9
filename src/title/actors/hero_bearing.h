// Tells a character where the hero is and whether the two touch.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the heading angle from the character to the hero.
inline constexpr Original<f64(Ptr<ActorRecord> character)> hero_bearing_heading{0x000AA7E0};

/// Tells whether the character and the hero touch.
inline constexpr Original<bool(Ptr<ActorRecord> character)> hero_bearing_touches{0x000AACE0};

/// Gives the hero's reference point in the world, taken at height 0 of the hero's frame.
inline constexpr Original<void(Vec3& out)> hero_bearing_point{0x000AB820};

}  // namespace title
