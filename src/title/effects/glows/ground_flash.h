// Flashes a square on the ground with pulsing strips around it and lights the rooms.
#pragma once

#include "guest/guest.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct GroundFlash : MaterialEffect {
    RayPulses pulses;
    Ptr<EffectLight> light;  // owned
    s32 light_is_attached;   // it shines on all rooms
    u8 unknown_468[12];
};
static_assert(sizeof(GroundFlash) == 480);

/// Makes the eighty strips, at random, that all effects of the class show.
void ground_flash_prepare();

void ground_flash_destroy(Ptr<GroundFlash> effect);
void ground_flash_draw(Ptr<GroundFlash> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> ground_flash_node_type{0x3551F0};

}  // namespace title
