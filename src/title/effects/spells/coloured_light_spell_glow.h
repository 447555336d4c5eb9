// Gives the light spell's glow a second set of colours and blends between the two.
#pragma once

#include "guest/guest.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/records.h"

namespace title {

struct ColouredLightSpellGlow : LightSpellGlow {
    s32 colour_set;    // parameter 0; 1: the usual colours, 0: the other ones
    f32 colour_blend;  // 0: the usual colours, 1: the other ones
    u8 unknown_936[8];
};
static_assert(sizeof(ColouredLightSpellGlow) == 944);

void coloured_light_spell_glow_draw(Ptr<ColouredLightSpellGlow> effect, const Mat4& matrix, bool draw_now);
void coloured_light_spell_glow_destroy(Ptr<ColouredLightSpellGlow> effect);

inline constexpr Ptr<u32> coloured_light_spell_glow_node_type{0x354908};

}  // namespace title
