// Fires the level's triggers around the hero when the player presses the action control.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// While the action control is pressed, posts an event to every trigger of the level that is near the hero or whose
/// object is in its volume.
void hero_action_trigger_scan(Ptr<ActorRecord> hero);

}  // namespace title
