// Shows a glow with drifting sparks and a light, from which the unlock spell flies off.
#pragma once

#include "guest/guest.h"
#include "title/effects/drifting_sparks.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct UnlockSpellGlow : PhasedEffect {
    EffectSprite glow;  // drawn twice, in two sizes
    EffectMaterial spark_material;
    DriftingSparks sparks;           // 30
    DriftingSparks mirrored_sparks;  // 30; moved and drawn instead of the others while a mirror shows the scene
    Ptr<EffectLight> light;          // owned
    u8 unknown_556[4];
};
static_assert(sizeof(UnlockSpellGlow) == 560);

void unlock_spell_glow_destroy(Ptr<UnlockSpellGlow> effect);
void unlock_spell_glow_draw(Ptr<UnlockSpellGlow> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> unlock_spell_glow_node_type{0x3526A0};

inline constexpr Text spark_texture_name{0x20C1B8, "spark.tga"};  // also of the yellow spark ring

}  // namespace title
