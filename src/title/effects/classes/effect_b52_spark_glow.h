// Shows a glow from which flickering sparks fall, and can send a pair of flying effects off.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B52. Shows a glow from which flickering sparks fall, and can send a pair of flying effects off.
struct EffectB52 : PhasedEffect {
    EffectSprite glow;
    EffectMaterial spark_material;
    EffectGeometry sprites;    // of the sparks, in the world
    Ptr<FallingSpark> sparks;  // one for each sprite; owned
    f32 emission_timer;        // seconds since a spark appeared
    Vec4 spark_colour;         // red, green, blue, alpha
    u8 unknown_540[4];
};
static_assert(sizeof(EffectB52) == 544);

inline constexpr Ptr<u32> effect_b52_node_type{0x3544E4};
inline constexpr Ptr<u32> effect_b52_users{0x3544E8};

void effect_b52_destroy(Ptr<EffectB52> effect);
void effect_b52_draw(Ptr<EffectB52> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
