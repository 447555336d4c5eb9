// Lets flickering sparks appear on a ring, fall and shrink.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

struct FallingSparkRing : PhasedEffect {
    u8 unused_glow[124];
    EffectMaterial material;
    u8 unused_colour[16];
    EffectGeometry sprites;    // 200
    Ptr<FallingSpark> sparks;  // one for each sprite; owned
    f32 emission_timer;        // seconds since sparks appeared
    u8 unknown_548[12];
};
static_assert(sizeof(FallingSparkRing) == 560);

void falling_spark_ring_destroy(Ptr<FallingSparkRing> effect);
void falling_spark_ring_draw(Ptr<FallingSparkRing> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> falling_spark_ring_node_type{0x3526B0};

}  // namespace title
