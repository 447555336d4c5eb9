// Draws branching bolts from a glow towards all running green rings.
#pragma once

#include "guest/guest.h"
#include "title/effects/branching_bolts.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct RingSeekingBolt : BranchingBolt {
    Ptr<GreenRings> target;  // whose fade colours the bolt
};
static_assert(sizeof(RingSeekingBolt) == 508);

struct RingSeekingBolts : MaterialEffect {
    Ptr<EffectLight> light;      // owned
    s32 bolt_count;              // 25
    Ptr<RingSeekingBolt> bolts;  // owned
    f32 shortest_segment;        // length at size 1
    f32 longest_segment;         // length at size 1
    EffectSprite glow;           // at its place
    u8 unknown_516[12];
};
static_assert(sizeof(RingSeekingBolts) == 528);

void ring_seeking_bolts_destroy(Ptr<RingSeekingBolts> effect);
void ring_seeking_bolts_draw(Ptr<RingSeekingBolts> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> ring_seeking_bolts_node_type{0x3548F0};

inline constexpr Number effect_light_reach{0x20C1D4, 500};  // of the lights of many effect classes at full strength

}  // namespace title
