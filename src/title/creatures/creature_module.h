// What all creatures share in each frame: sounds, the card's hand-over, and the pickups that burst out of them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void creature_module_update();

/// Clears what the last level has left, and finds the level's pickups.
void creature_module_start_level();

/// Forgets the level's objects, which are about to be freed.
void creature_module_end_level();

}  // namespace title
