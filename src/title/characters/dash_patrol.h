// Runs a patrol that dashes to the place where it noticed the hero and then returns to its path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the dashing patrol at its nearest path point and finds its place in the group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> dash_patrol_enter{0x000B0F90};

/// Runs a patrol that turns to the hero, dashes to where the hero stood and finds its way back to its path.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> dash_patrol_update{0x000B10A0};

}  // namespace title
