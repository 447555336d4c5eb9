// Throws fifty fading sprites apart, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b17_grey_spray.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> effect_b77_node_type{0x3548F8};
inline constexpr Ptr<u32> effect_b77_users{0x3548FC};

void effect_b77_draw(Ptr<EffectB17> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
