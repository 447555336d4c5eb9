// Takes health and beans from a hero who was hit and chooses how he reacts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes health and beans for a hit, posts it to the level and prepares the throw, the shock or the plain reaction.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_hit_reaction_enter{
    0x000889C0};

}  // namespace title
