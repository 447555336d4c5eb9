// Puts a green ring around all running green rings and lights the rooms green.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct GreenRingLight : MaterialEffect {
    s32 light_is_attached;   // it shines on all rooms
    Ptr<EffectLight> light;  // hangs on the effect; owned
    u8 unknown_388[12];
};
static_assert(sizeof(GreenRingLight) == 400);

void green_ring_light_destroy(Ptr<GreenRingLight> effect);

/// Nobody knows the exact shape and colours of the rings.
inline constexpr Original<void(Ptr<GreenRingLight> effect, const Mat4& matrix, bool draw_now)> green_ring_light_draw{
    0x0012ECE0};

inline constexpr Ptr<u32> green_ring_light_node_type{0x3548DC};

}  // namespace title
