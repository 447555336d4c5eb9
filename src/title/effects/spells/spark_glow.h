// Shows a glow from which flickering sparks fall, and can send a pair of flying effects off.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct SparkGlow : PhasedEffect {
    EffectSprite glow;
    EffectMaterial spark_material;
    EffectGeometry sprites;    // of the sparks, in the world
    Ptr<FallingSpark> sparks;  // one for each sprite; owned
    f32 emission_timer;        // seconds since a spark appeared
    Vec4 spark_colour;         // red, green, blue, alpha
    u8 unknown_540[4];
};
static_assert(sizeof(SparkGlow) == 544);

void spark_glow_destroy(Ptr<SparkGlow> effect);
void spark_glow_draw(Ptr<SparkGlow> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> spark_glow_node_type{0x3544E4};

}  // namespace title
