// Decides when the quake creature notices the hero and when its ring of force reaches him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells whether the hero is near enough to one of the creature's places for it to react.
inline constexpr Original<bool(Ptr<QuakeCreatureRecord> record)> quake_creature_reacts_to_hero{0x000BA240};

/// Tells whether the creature's running ring effect has reached the hero.
bool quake_creature_ring_reaches_hero(Ptr<ActorRecord> creature);

/// Puts the creature's ring effect in front of it.
inline constexpr Original<void(Ptr<ActorRecord> creature)> quake_creature_place_ring{0x000BA4D0};

/// Starts the creature's reaction to the hero and returns true, else goes on with the animation of its mode.
inline constexpr Original<bool(Ptr<QuakeCreatureRecord> record)> quake_creature_start_reaction{0x000BAEC0};

}  // namespace title
