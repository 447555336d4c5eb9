// Lets sprites rise on a ring, fade towards the top and begin again below.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

void warm_rising_ring_draw(Ptr<SpriteEffect> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> warm_rising_ring_node_type{0x3545A0};

}  // namespace title
