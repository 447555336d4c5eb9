// Drives a guarding character that steps out, chases and grabs the hero and glides back home.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Drives a guarding character: waits at home, steps out, chases and grabs the hero, glides home.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_alpha_update{0x00057C50};

}  // namespace title
