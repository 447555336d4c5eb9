// Shows one glowing sprite that grows at its place and always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct GrowingGlow : PhasedEffect {
    f32 size;  // factor
    EffectSprite glow;
    u8 unknown_404[12];
};
static_assert(sizeof(GrowingGlow) == 416);

void growing_glow_draw(Ptr<GrowingGlow> effect, const Mat4& matrix, bool draw_now);
void growing_glow_destroy(Ptr<GrowingGlow> effect);

/// Sets the size of the full-grown glow.
void growing_glow_set_size(Ptr<GrowingGlow> effect, f32 size);

inline constexpr Ptr<u32> growing_glow_node_type{0x353950};
inline constexpr Ptr<u32> growing_glow_users{0x353954};  // never falls

}  // namespace title
