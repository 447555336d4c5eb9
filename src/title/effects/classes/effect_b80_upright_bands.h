// Two upright bands whose textures run against each other.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b12_upright_rings.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> effect_b80_node_type{0x354910};
inline constexpr Ptr<u32> effect_b80_users{0x354914};

void effect_b80_draw(Ptr<EffectB12> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
