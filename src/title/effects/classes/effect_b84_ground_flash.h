// Flashes a square on the ground with pulsing strips around it and lights the rooms.
#pragma once

#include "guest/guest.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB84 : MaterialEffect {
    RayPulses pulses;
    Ptr<EffectLight> light;  // owned
    s32 light_is_attached;   // it shines on all rooms
    u8 unknown_468[12];
};
static_assert(sizeof(EffectB84) == 480);

inline constexpr Ptr<u32> effect_b84_node_type{0x3551F0};
inline constexpr Ptr<u32> effect_b84_users{0x355978};

/// Makes the eighty strips, at random, that all effects of the class show.
void effect_b84_prepare();

void effect_b84_destroy(Ptr<EffectB84> effect);
void effect_b84_draw(Ptr<EffectB84> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
