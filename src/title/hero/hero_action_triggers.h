// Fires the level's triggers around the hero when the player presses the action control.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// While the action control is down, posts an event to every near or volume trigger of the level that the hero is
/// within.
inline constexpr Original<void(Ptr<ActorRecord> hero)> hero_action_trigger_scan{0x00084E80};

}  // namespace title
