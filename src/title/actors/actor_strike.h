// Tests the character's named attack volume against the hero and hits the hero when they meet.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Vec3> strike_half_extents{0x331B70};  // of the box that last struck at the hero

/// Tests the character's named attack volume against the hero and hits the hero when they meet; not explained yet.
inline constexpr Original<bool(Ptr<ActorRecord> character, const Mat4& place, Ptr<char> name)> actor_strike_hero{
    0x00056E40};

}  // namespace title
