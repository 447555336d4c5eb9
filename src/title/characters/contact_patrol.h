// Runs the patrols that look for the hero, chase, and catch by touch with an effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts a patrol that catches by touch: reads its properties, wakes its effect object and finds its place in the
/// group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> contact_patrol_enter{0x000A6F50};

/// Runs a patrol that walks its path, looks where it saw or heard the hero, chases, and catches the hero with its
/// effect object.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> contact_patrol_update{0x000A7120};

}  // namespace title
