// Lets loose parts of the hero's model swing while he runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Swings four nodes of the hero's model while he runs in a curve and lets them come to rest otherwise.
void hero_swing_nodes_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller);

}  // namespace title
