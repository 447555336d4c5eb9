// Shows a burst like that of class B86 with narrow rays in blue.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b86_ray_burst.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> effect_b87_node_type{0x35598C};
inline constexpr Ptr<u32> effect_b87_users{0x355990};

void effect_b87_draw(Ptr<EffectB86> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
