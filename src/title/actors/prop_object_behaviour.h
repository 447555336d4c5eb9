// Runs the props that characters and the hero handle, with up to three animated models at once.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the state machine of a prop. Which part of it belongs to which state, and how a prop flies, only the game's own
/// code knows.
inline constexpr Original<void(Ptr<ActorRecord> object)> prop_object_update{0x0007AE80};

}  // namespace title
