// Sprays grey sprites that fall and shrink until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B54. Sprays grey sprites that fall and shrink until the effect is stopped.
struct EffectB54 : SpriteEffect {
    Ptr<EffectB54Particle> particles;  // one for each sprite; owned
    f32 emission_timer;                // seconds since sprites appeared
    Vec4 colour;                       // never read
    u8 unknown_424[8];
};
static_assert(sizeof(EffectB54) == 432);

/// Flight of a sprite of class B54.
struct EffectB54Particle {
    f32 age;        // 0 to 1
    Vec3 velocity;  // distance in a second
};
static_assert(sizeof(EffectB54Particle) == 16);

inline constexpr Ptr<u32> effect_b54_node_type{0x3544F4};
inline constexpr Ptr<u32> effect_b54_users{0x3544F8};

void effect_b54_draw(Ptr<EffectB54> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
