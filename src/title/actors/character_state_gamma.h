// Drives a character that throws an object at a hero in sight and can be defeated.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Drives a throwing character: waits, turns to the hero, throws an object along a flight path and plays hits and
/// defeat.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_gamma_update{0x00058EE0};

}  // namespace title
