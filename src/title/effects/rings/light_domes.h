// Shows five pulsing domes of light, one below the other.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct LightDomes : MaterialEffect {
    f32 phase;  // of the pulse, 0 to 1
};
static_assert(sizeof(LightDomes) == 384);

void light_domes_draw(Ptr<LightDomes> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> light_domes_node_type{0x354510};

}  // namespace title
