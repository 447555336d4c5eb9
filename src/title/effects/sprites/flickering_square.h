// Lets an upright flickering square grow and shrink away, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct FlickeringSquare : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(FlickeringSquare) == 384);

void flickering_square_draw(Ptr<FlickeringSquare> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> flickering_square_node_type{0x353958};

}  // namespace title
