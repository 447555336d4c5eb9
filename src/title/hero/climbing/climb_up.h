// Tests whether the hero can climb onto the surface above him, and where he would stand.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when the hero can climb onto the surface above and ahead; gives the place there and the way up to it. Without a
/// place to start from, he starts where he is. That start is also told when he cannot climb.
bool hero_climb_up_test(Ptr<ActorRecord> hero, const Mat4* from, Mat4& target, Vec3& shift, Mat4* start);

}  // namespace title
