// Lets a character stand about and play idle animations.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the character stand for a random pause, play an idle animation and start over.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> stand_and_idle_update{0x000AB870};

}  // namespace title
