// Plays the reaction to a hit: thrown back, shocked or merely shaken.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the height of the shock curve at the current frame of the hero's animation.
inline constexpr Original<f64(Ptr<ActorRecord> hero)> hero_hit_reaction_sample_height{0x00089920};

/// Plays the reaction to a hit and ends it in state 1, or in the collapse when no health is left (state 31).
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_hit_reaction_update{
    0x00089A00};

}  // namespace title
