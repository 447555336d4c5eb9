// Shows five pulsing domes of light, one below the other.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B57. Shows five pulsing domes of light, one below the other.
struct EffectB57 : MaterialEffect {
    f32 phase;  // of the pulse, 0 to 1
};
static_assert(sizeof(EffectB57) == 384);

inline constexpr Ptr<u32> effect_b57_node_type{0x354510};
inline constexpr Ptr<u32> effect_b57_users{0x354514};

inline constexpr Ptr<const f32> dome_latitude_step{0x20C66C};  // radians between two of the eight circles of a dome

inline constexpr Ptr<char> dome_texture_name{0x20C654};

void effect_b57_draw(Ptr<EffectB57> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
