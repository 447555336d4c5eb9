// The hero's frame: timers, hits, colliders and services, then the routine of the hero's state, then the offered
// actions and the button that takes them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the hero's frame.
inline constexpr Original<void(Ptr<ActorRecord> hero)> hero_update{0x00095370};

}  // namespace title
