// Lets 75 flat arcs turn around a place.
#pragma once

#include "guest/guest.h"
#include "title/effects/turning_arcs.h"
#include "title/records.h"

namespace title {

struct EffectB83 : MaterialEffect {
    s32 arc_count;         // 75
    Ptr<TurningArc> arcs;  // owned
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB83) == 400);

inline constexpr Ptr<u32> effect_b83_node_type{0x354928};
inline constexpr Ptr<u32> effect_b83_users{0x35492C};

inline constexpr Ptr<char> arc_texture_name{0x20C518};  // of the classes B34, B37, B38, B50 and B83

void effect_b83_draw(Ptr<EffectB83> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
