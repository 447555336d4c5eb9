// Puts a green ring around every running effect of class B38 and lights the rooms green.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B75. Puts a green ring around every running effect of class B38 and lights the rooms green.
struct EffectB75 : MaterialEffect {
    s32 light_is_attached;   // it shines on all rooms
    Ptr<EffectLight> light;  // hangs on the effect; owned
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB75) == 400);

inline constexpr Ptr<u32> effect_b75_node_type{0x3548DC};
inline constexpr Ptr<u32> effect_b75_users{0x3548E0};

void effect_b75_destroy(Ptr<EffectB75> effect);

/// Nobody knows the exact shape and colours of the rings.
inline constexpr Original<void(Ptr<EffectB75> effect, const Mat4& matrix, bool draw_now)> effect_b75_draw{0x0012ECE0};

}  // namespace title
