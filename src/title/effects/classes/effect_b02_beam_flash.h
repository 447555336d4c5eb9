// Flashes a straight beam between two points that fades at once.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB02 : MaterialEffect {
    Vec3 begin;   // of the beam in the world; set by who uses the effect
    Vec3 end;     // set likewise
    Vec4 colour;  // red, green, blue, alpha; a new tint at each start
    u8 unknown_420[12];
};
static_assert(sizeof(EffectB02) == 432);

inline constexpr Ptr<u32> effect_b02_node_type{0x352690};
inline constexpr Ptr<u32> effect_b02_users{0x352694};

void effect_b02_draw(Ptr<EffectB02> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
