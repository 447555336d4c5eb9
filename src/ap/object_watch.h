// Reports the objects of a level that the player collects, opens or destroys.
#pragma once

#include "guest/guest.h"
#include "guest/vectors.h"
#include "title/records.h"

namespace ap {

/// Looks at all objects that the catalog knows, once in a frame. One counts when the hero has opened it or a spell has
/// struck it, and when it vanishes while he is near, but not when its part of the level is released.
void watch_objects(const Vec3& hero_place);

/// Reports an object that the hero has just collected.
void report_collected(const title::NamedObject& object);

}  // namespace ap
