// Tests whether the hero can hang from a ledge, and where his hands and body would be.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// True when the hero can hang from a ledge edge; gives his place relative to the ledge.
inline constexpr Original<bool(Ptr<ActorRecord> hero, Ptr<HeroController> controller, const LedgeEdge& edge,
                               const Mat4& unused, LedgeHang& hang, bool lenient)>
    hero_hang_placement_test{0x00080B40};

}  // namespace title
