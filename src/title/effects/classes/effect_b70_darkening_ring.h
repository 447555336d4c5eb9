// Lets a flat ring widen and darken, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B70. Lets a flat ring widen and darken, once for each start.
struct EffectB70 : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(EffectB70) == 384);

inline constexpr Ptr<u32> effect_b70_node_type{0x354590};
inline constexpr Ptr<u32> effect_b70_users{0x354594};

void effect_b70_draw(Ptr<EffectB70> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
