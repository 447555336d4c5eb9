// Lets branching bolts reach for a character, with a glow at both ends and a light.
#pragma once

#include "guest/guest.h"
#include "title/effects/branching_bolts.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct ReachingBolts : MaterialEffect {
    Ptr<EffectLight> light;    // hangs on the effect; owned
    s32 bolt_count;            // 25
    Ptr<BranchingBolt> bolts;  // owned
    f32 shortest_segment;      // length at size 1
    f32 longest_segment;       // length at size 1
    EffectSprite glow;         // at its place
    EffectSprite target_glow;  // at the target of the bolts
    f32 unseen_time;           // see phase_is_spent
    u8 unknown_636[4];
};
static_assert(sizeof(ReachingBolts) == 640);

void reaching_bolts_destroy(Ptr<ReachingBolts> effect);
void reaching_bolts_draw(Ptr<ReachingBolts> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> reaching_bolts_node_type{0x3544D0};

}  // namespace title
