// Shows a yellow-white ring with the sparks of the unlock spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/drifting_sparks.h"
#include "title/records.h"

namespace title {

struct YellowSparkRing : PhasedEffect {
    EffectMaterial ring_material;
    EffectMaterial spark_material;
    DriftingSparks sparks;  // 20
    u8 unknown_504[8];
};
static_assert(sizeof(YellowSparkRing) == 512);

void yellow_spark_ring_destroy(Ptr<YellowSparkRing> effect);

/// Moves the sparks and draws the ring, which bulges and is closed by strips of its own, and the sparks.
inline constexpr Original<void(Ptr<YellowSparkRing> effect, const Mat4& matrix, bool draw_now)> yellow_spark_ring_draw{
    0x00100CC0};

inline constexpr Ptr<u32> yellow_spark_ring_node_type{0x3526A8};

inline constexpr Number spark_ring_radius{0x20AF2C, 20};

inline constexpr Text ring_texture_name{0x20C1D8, "ring.tga"};  // also of the banded ring

}  // namespace title
