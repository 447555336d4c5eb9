// Searches for the spot across a gap or step that the hero can reach from an edge.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Searches up to 32 points ahead for a spot where the hero fits and that he can reach; true with the first one.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, EdgeTarget& target,
                               const LedgeEdge& edge)>
    hero_edge_target_search{0x0007FB60};

}  // namespace title
