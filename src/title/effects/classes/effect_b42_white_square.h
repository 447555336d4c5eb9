// Shows one white textured square that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB42 : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(EffectB42) == 384);

inline constexpr Ptr<u32> effect_b42_node_type{0x353988};
inline constexpr Ptr<u32> effect_b42_users{0x35398C};

inline constexpr Ptr<char> facing_square_texture_name{0x20C574};

void effect_b42_draw(Ptr<EffectB42> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
