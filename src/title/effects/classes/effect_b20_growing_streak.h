// Draws a streak that grows along a curved path and then fades out.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB20 : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(EffectB20) == 384);

inline constexpr Ptr<u32> effect_b20_node_type{0x3538D8};
inline constexpr Ptr<u32> effect_b20_users{0x3538DC};

inline constexpr Ptr<char> ribbon_texture_name{0x20C2FC};  // of the classes B20, B21 and B22

void effect_b20_draw(Ptr<EffectB20> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
