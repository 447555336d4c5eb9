// Searches for the spot across a gap or step that the hero can reach from an edge.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Spot across a gap that the hero can reach.
struct EdgeTarget {
    Mat4 placement;  // the hero's place on the surface found
    u32 mode;        // 0 or 1: how he crosses, index in the edge fields of the HeroController
    u8 unknown_68[12];
    Mat4 probe;             // the point that was tried
    Mat4 frame_world;       // place of the frame when it was found
    Ptr<SceneFrame> frame;  // on which the spot lies
    u8 unknown_212[12];
};
static_assert(sizeof(EdgeTarget) == 224);

/// Searches up to 32 points ahead for a spot where the hero fits and that he can reach; true with the first one.
bool hero_edge_target_search(Ptr<ActorRecord> hero, Ptr<HeroController> controller, EdgeTarget& target,
                             const LedgeEdge& edge);

}  // namespace title
