// Shows a burst of pulsing red and white wedges with a red light.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

struct EffectB08 : MaterialEffect {
    s32 wedge_count;         // 40
    Ptr<PulsingRay> wedges;  // owned; the first 10 red, the next 10 dark red, the rest white
    Ptr<EffectLight> light;  // owned
    u8 unknown_392[8];
};
static_assert(sizeof(EffectB08) == 400);

inline constexpr Ptr<u32> effect_b08_node_type{0x3526C0};  // node type; effect_type of a hit by the beam
inline constexpr Ptr<u32> effect_b08_users{0x3526C4};

void effect_b08_destroy(Ptr<EffectB08> effect);
void effect_b08_draw(Ptr<EffectB08> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
