// Shows a glow with drifting sparks and a light, from which the unlock spell flies off.
#pragma once

#include "guest/guest.h"
#include "title/effects/drifting_sparks.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct EffectB04 : PhasedEffect {
    EffectSprite glow;  // drawn twice, in two sizes
    EffectMaterial spark_material;
    DriftingSparks sparks;           // 30
    DriftingSparks mirrored_sparks;  // 30; moved and drawn instead of the others while a mirror shows the scene
    Ptr<EffectLight> light;          // owned
    u8 unknown_556[4];
};
static_assert(sizeof(EffectB04) == 560);

inline constexpr Ptr<u32> effect_b04_node_type{0x3526A0};
inline constexpr Ptr<u32> effect_b04_users{0x3526A4};

inline constexpr Ptr<char> spark_texture_name{0x20C1B8};  // also of class B05

void effect_b04_destroy(Ptr<EffectB04> effect);
void effect_b04_draw(Ptr<EffectB04> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
