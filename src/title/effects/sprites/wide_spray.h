// Throws fifty fading sprites apart, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/sprites/grey_spray.h"
#include "title/records.h"

namespace title {

void wide_spray_draw(Ptr<SprayEffect> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> wide_spray_node_type{0x3548F8};

}  // namespace title
