// Shows a burst of pulsing red and white wedges with a red light.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

struct PulsingWedges : MaterialEffect {
    s32 wedge_count;         // 40
    Ptr<PulsingRay> wedges;  // owned; the first 10 red, the next 10 dark red, the rest white
    Ptr<EffectLight> light;  // owned
    u8 unknown_392[8];
};
static_assert(sizeof(PulsingWedges) == 400);

void pulsing_wedges_destroy(Ptr<PulsingWedges> effect);
void pulsing_wedges_draw(Ptr<PulsingWedges> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> pulsing_wedges_node_type{0x3526C0};  // node type; effect_type of a hit by the beam

}  // namespace title
