// Shows one textured square that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

struct EffectB07 : CommandedEffect {
    s32 state;                   // 0: hidden, 1: shown
    Ptr<TextureRecord> texture;  // set by who uses the effect; null: nothing is drawn
    f32 half_size;
    u8 unknown_284[4];
};
static_assert(sizeof(EffectB07) == 288);

inline constexpr Ptr<u32> effect_b07_node_type{0x3526B8};
inline constexpr Ptr<u32> effect_b07_users{0x3526BC};

void effect_b07_draw(Ptr<EffectB07> effect, const Mat4& matrix, bool draw_now);

/// Sets half the edge length of the square.
void effect_b07_set_half_size(Ptr<EffectB07> effect, f32 half_size);

}  // namespace title
