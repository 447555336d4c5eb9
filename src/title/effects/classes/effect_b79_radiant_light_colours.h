// Gives the radiant light of class B53 a second set of colours and blends between the two.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b53_radiant_light.h"
#include "title/records.h"

namespace title {

struct EffectB79 : EffectB53 {
    s32 colour_set;    // parameter 0; 1: the colours of class B53, 0: the other ones
    f32 colour_blend;  // 0: the colours of class B53, 1: the other ones
    u8 unknown_936[8];
};
static_assert(sizeof(EffectB79) == 944);

inline constexpr Ptr<u32> effect_b79_node_type{0x354908};
inline constexpr Ptr<u32> effect_b79_users{0x35490C};

void effect_b79_draw(Ptr<EffectB79> effect, const Mat4& matrix, bool draw_now);
void effect_b79_destroy(Ptr<EffectB79> effect);

}  // namespace title
