// Lets pairs of petals circle a place ever wider and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/sprites/sinking_petals.h"
#include "title/records.h"

namespace title {

void widening_petals_draw(Ptr<PetalSwarm> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> widening_petals_node_type{0x3544AC};

}  // namespace title
