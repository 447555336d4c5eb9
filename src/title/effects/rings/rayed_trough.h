// Shows a bright trough with rays that flicker along its rim.
#pragma once

#include "guest/guest.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct RayedTrough : MaterialEffect {
    RayPulses pulses;
    u8 unknown_460[4];
};
static_assert(sizeof(RayedTrough) == 464);

/// Makes the rays that all effects of the class show.
void rayed_trough_prepare();

void rayed_trough_draw(Ptr<RayedTrough> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> rayed_trough_node_type{0x352A98};

}  // namespace title
