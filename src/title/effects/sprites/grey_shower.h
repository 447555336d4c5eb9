// Sprays grey sprites that fall and shrink until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct GreyShower : SpriteEffect {
    Ptr<ShowerParticle> particles;  // one for each sprite; owned
    f32 emission_timer;             // seconds since sprites appeared
    Vec4 colour;                    // never read
    u8 unknown_424[8];
};
static_assert(sizeof(GreyShower) == 432);

/// Flight of a sprite.
struct ShowerParticle {
    f32 age;        // 0 to 1
    Vec3 velocity;  // distance in a second
};
static_assert(sizeof(ShowerParticle) == 16);

void grey_shower_draw(Ptr<GreyShower> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> grey_shower_node_type{0x3544F4};

}  // namespace title
