// Draws branching bolts from a glow towards every running ring effect of class B38.
#pragma once

#include "guest/guest.h"
#include "title/effects/branching_bolts.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct B76Bolt : BranchingBolt {
    Ptr<EffectB38> target;  // whose fade colours the bolt
};
static_assert(sizeof(B76Bolt) == 508);

struct EffectB76 : MaterialEffect {
    Ptr<EffectLight> light;  // owned
    s32 bolt_count;          // 25
    Ptr<B76Bolt> bolts;      // owned
    f32 shortest_segment;    // length at size 1
    f32 longest_segment;     // length at size 1
    EffectSprite glow;       // at its place
    u8 unknown_516[12];
};
static_assert(sizeof(EffectB76) == 528);

inline constexpr Ptr<u32> effect_b76_node_type{0x3548F0};
inline constexpr Ptr<u32> effect_b76_users{0x3548F4};

inline constexpr Ptr<const f32> effect_light_reach{0x20C1D4};  // of the lights of many effect classes at full strength

void effect_b76_destroy(Ptr<EffectB76> effect);
void effect_b76_draw(Ptr<EffectB76> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
