// Runs the patrols that look for the hero, chase, and catch whoever is near and in front of them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts a patrol that catches by reach: puts it on its path, clears its timers and finds its place in the group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> reach_patrol_enter{0x000A8F70};

/// Runs a patrol that walks its path, looks where it saw or heard the hero, chases, and catches the hero in front of
/// it.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> reach_patrol_update{0x000A90D0};

}  // namespace title
