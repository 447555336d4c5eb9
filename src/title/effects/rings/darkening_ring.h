// Lets a flat ring widen and darken, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct DarkeningRing : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(DarkeningRing) == 384);

void darkening_ring_draw(Ptr<DarkeningRing> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> darkening_ring_node_type{0x354590};

}  // namespace title
