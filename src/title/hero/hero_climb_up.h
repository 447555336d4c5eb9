// Tests whether the hero can climb onto the surface above him, and where he would stand.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when the hero can climb onto the surface above and ahead; gives the place there and the way to it.
inline constexpr Original<bool(Ptr<ActorRecord> hero, const Mat4* from, Mat4& target, Vec3& shift, Mat4* start)>
    hero_climb_up_test{0x00080860};

}  // namespace title
