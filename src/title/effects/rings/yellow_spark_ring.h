// Shows a yellow-white ring with the sparks of the unlock spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/drifting_sparks.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct YellowSparkRing : PhasedEffect {
    EffectMaterial ring_material;
    EffectMaterial spark_material;
    DriftingSparks sparks;  // 20
    u8 unknown_504[8];
};
static_assert(sizeof(YellowSparkRing) == 512);

inline constexpr Ptr<u32> yellow_spark_ring_node_type{0x3526A8};
inline constexpr Ptr<u32> yellow_spark_ring_users{0x3526AC};

inline constexpr Ptr<const f32> spark_ring_radius{0x20AF2C};

inline constexpr Ptr<char> ring_texture_name{0x20C1D8};  // also of the banded ring

void yellow_spark_ring_destroy(Ptr<YellowSparkRing> effect);

/// Moves the sparks and draws the ring, which bulges and is closed by strips of its own, and the sparks.
inline constexpr Original<void(Ptr<YellowSparkRing> effect, const Mat4& matrix, bool draw_now)> yellow_spark_ring_draw{
    0x00100CC0};

}  // namespace title
