// Drives a character on a fixed spot that plays a set sequence when the hero comes close.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Drives a character on a fixed spot that plays a fixed animation sequence when the hero comes close in front of it.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_delta_update{0x00059980};

}  // namespace title
