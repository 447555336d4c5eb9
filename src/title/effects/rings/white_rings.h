// Sends out white rings one after another that stay where they began.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct WhiteRing {
    s32 is_live;
    f32 age;      // 0 to 1
    Vec3 centre;  // in the world
    f32 size;     // factor of its radius
    f32 half_width;
};
static_assert(sizeof(WhiteRing) == 28);

struct WhiteRings : MaterialEffect {
    WhiteRing rings[100];
    f32 emission_timer;  // seconds since a ring appeared
    f32 emission_rate;   // rings in a second
    f32 unseen_time;     // see phase_is_spent
    u8 unknown_3192[8];
};
static_assert(sizeof(WhiteRings) == 3200);

void white_rings_draw(Ptr<WhiteRings> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> white_rings_node_type{0x3544FC};

}  // namespace title
