// A wavering band that ties a caster to his target, with its two flickering lights.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

struct EffectB78 : PhasedEffect {
    Ptr<ActorRecord> target;  // to which the band leads; null: none
    EffectMaterial band_material;
    f32 scroll;                   // of the band, 0 to 1
    Ptr<EffectLight> room_light;  // shines on all rooms; owned
    Ptr<EffectLight> hero_light;  // shines on the hero and his companions; owned
    EffectMaterial glow_material;
    u8 unknown_492[4];
};
static_assert(sizeof(EffectB78) == 496);

inline constexpr Ptr<u32> effect_b78_node_type{0x354900};
inline constexpr Ptr<u32> effect_b78_users{0x354904};

void effect_b78_destroy(Ptr<EffectB78> effect);

/// Draws the band to the target, and the glows on the characters of the duel.
void effect_b78_draw(Ptr<EffectB78> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
