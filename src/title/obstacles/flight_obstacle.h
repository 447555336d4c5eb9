// Finds what a thrown thing runs into.
#pragma once

#include "guest/guest.h"
#include "title/obstacles/colliders.h"
#include "title/records.h"

namespace title {

/// Tells what a thing meets first on a piece of its way, which is no longer than its reach; it never meets itself.
bool flight_obstacle_find(Ptr<NamedObject> thing, const Vec3& from, const Vec3& to, SegmentHit& hit, f32 reach = 100);

}  // namespace title
