// Makes a character react to a hit, and ends it when it has taken enough hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Handles a hit: takes it off the character's hit count and starts the reaction or the defeat of its action kind.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> hit_reaction_handle{0x000AA8B0};

}  // namespace title
