// The hero peeks round the end of the wall at his back, and casts spells from there.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets him lean out, to the side in which he goes.
void hero_wall_peek_start(Ptr<ActorRecord> hero, HeroWallState& wall);

/// Runs the phases from leaning out on; false once he stands straight again.
bool hero_wall_peek_update(Ptr<ActorRecord> hero, HeroController& controller);

}  // namespace title
