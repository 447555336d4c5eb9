// Lets a ring grow over the ground that hits the hero when it reaches him.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB31 : MaterialEffect {
    f32 scale;  // of the ring, which grows to 200 times this radius
};
static_assert(sizeof(EffectB31) == 384);

inline constexpr Ptr<u32> effect_b31_node_type{0x353930};
inline constexpr Ptr<u32> effect_b31_users{0x353934};

void effect_b31_draw(Ptr<EffectB31> effect, const Mat4& matrix, bool draw_now);

/// How far the ring grows: 1 is the usual reach.
void effect_b31_set_scale(Ptr<EffectB31> effect, f32 scale);
f64 effect_b31_get_scale(Ptr<EffectB31> effect);

}  // namespace title
