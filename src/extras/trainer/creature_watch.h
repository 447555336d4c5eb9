// Knows the creatures of the level by their health, so that they can be killed at the first hit and counted when they
// are defeated.
#pragma once

#include "guest/types.h"

namespace extras {

/// Kills the creatures that have been hit since the last call.
void kill_hit_creatures();

/// Tells the multiworld client of those that have been defeated since the last call.
void report_defeated_creatures();

u32 watched_creature_count();

}  // namespace extras
