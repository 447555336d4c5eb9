// Lets the hopper rest, hop, show itself, run and land, and gives the item when the hero catches it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the hopper's five states for one frame and awards item 16 when the hero catches it.
inline constexpr Original<void(Ptr<ActorRecord> hopper)> hopper_update{0x0005A350};

}  // namespace title
