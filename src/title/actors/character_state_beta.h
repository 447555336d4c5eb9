// Drives a character that walks back and forth between two points with pauses.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Drives a character back and forth between two points with waits, stops and short retreats.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_beta_update{0x00058600};

}  // namespace title
