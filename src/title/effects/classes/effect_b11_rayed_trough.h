// Shows a bright trough with rays that flicker along its rim.
#pragma once

#include "guest/guest.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB11 : MaterialEffect {
    RayPulses pulses;
    u8 unknown_460[4];
};
static_assert(sizeof(EffectB11) == 464);

inline constexpr Ptr<u32> effect_b11_node_type{0x352A98};
inline constexpr Ptr<u32> effect_b11_users{0x353720};

/// Makes the rays that all effects of the class show.
void effect_b11_prepare();

void effect_b11_draw(Ptr<EffectB11> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
