// Shows fourteen kinds of particle clouds that levels, spells and cutscenes place and switch.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

struct EffectB33 : CommandedEffect {
    Ptr<MeshPanelNode> panel;  // shows the particles of its emitter; owned
    u8 unknown_276[12];
};
static_assert(sizeof(EffectB33) == 288);

inline constexpr Ptr<u32> effect_b33_node_type{0x353940};
inline constexpr Ptr<u32> effect_b33_users{0x353944};

void effect_b33_draw(Ptr<EffectB33> effect, const Mat4& matrix, bool draw_now);
void effect_b33_destroy(Ptr<EffectB33> effect);

}  // namespace title
