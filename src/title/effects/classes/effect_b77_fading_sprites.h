// Throws fifty fading sprites apart, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB77 : SpriteEffect {
    Ptr<FlyingSprite> courses;  // one for each sprite; owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB77) == 416);

inline constexpr Ptr<u32> effect_b77_node_type{0x3548F8};
inline constexpr Ptr<u32> effect_b77_users{0x3548FC};

void effect_b77_draw(Ptr<EffectB77> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
