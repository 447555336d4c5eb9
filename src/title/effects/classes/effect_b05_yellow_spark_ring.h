// Shows a yellow-white ring from which sparks fall.
#pragma once

#include "guest/guest.h"
#include "title/effects/drifting_sparks.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB05 : PhasedEffect {
    EffectMaterial ring_material;
    EffectMaterial spark_material;
    DriftingSparks sparks;  // 20
    u8 unknown_504[8];
};
static_assert(sizeof(EffectB05) == 512);

inline constexpr Ptr<u32> effect_b05_node_type{0x3526A8};
inline constexpr Ptr<u32> effect_b05_users{0x3526AC};

inline constexpr Ptr<const f32> spark_ring_radius{0x20AF2C};

inline constexpr Ptr<char> ring_texture_name{0x20C1D8};  // also of the flat ring of class B66

void effect_b05_destroy(Ptr<EffectB05> effect);

/// Moves the sparks and draws the ring, which bulges and is closed by strips of its own, and the sparks.
inline constexpr Original<void(Ptr<EffectB05> effect, const Mat4& matrix, bool draw_now)> effect_b05_draw{0x00100CC0};

}  // namespace title
