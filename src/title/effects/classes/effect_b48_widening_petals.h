// Lets pairs of petals circle a place ever wider and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b47_sinking_petals.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> effect_b48_node_type{0x3544AC};
inline constexpr Ptr<u32> effect_b48_users{0x3544B0};

void effect_b48_draw(Ptr<EffectB47> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
