// Shows one glowing sprite that grows at its place and always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct EffectB35 : PhasedEffect {
    f32 size;  // factor
    EffectSprite glow;
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB35) == 416);

inline constexpr Ptr<u32> effect_b35_node_type{0x353950};
inline constexpr Ptr<u32> effect_b35_users{0x353954};  // never falls

void effect_b35_draw(Ptr<EffectB35> effect, const Mat4& matrix, bool draw_now);
void effect_b35_destroy(Ptr<EffectB35> effect);

/// Sets the size of the full-grown glow.
void effect_b35_set_size(Ptr<EffectB35> effect, f32 size);

}  // namespace title
