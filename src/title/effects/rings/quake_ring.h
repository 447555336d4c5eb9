// Lets a ring grow over the ground that hits the hero when it reaches him.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct QuakeRing : MaterialEffect {
    f32 scale;  // of the ring, which grows to 200 times this radius
};
static_assert(sizeof(QuakeRing) == 384);

void quake_ring_draw(Ptr<QuakeRing> effect, const Mat4& matrix, bool draw_now);

/// How far the ring grows: 1 is the usual reach.
void quake_ring_set_scale(Ptr<QuakeRing> effect, f32 scale);
f64 quake_ring_get_scale(Ptr<QuakeRing> effect);

inline constexpr Ptr<u32> quake_ring_node_type{0x353930};

}  // namespace title
