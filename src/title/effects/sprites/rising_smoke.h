// Lets small particles rise, grow and darken around a place.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct RisingSmoke : SpriteEffect {
    Ptr<f32> ages;       // one for each sprite, 0 to 1; owned
    f32 emission_timer;  // seconds since particles appeared
    Vec4 colour;         // red, green, blue, alpha
    u8 unknown_424[8];
};
static_assert(sizeof(RisingSmoke) == 432);

void rising_smoke_draw(Ptr<RisingSmoke> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> rising_smoke_node_type{0x354918};

}  // namespace title
