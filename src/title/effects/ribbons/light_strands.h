// Turning strands of light that all effects of the class share.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/turning_arcs.h"
#include "title/records.h"

namespace title {

/// Keeps the turning strands of light that all effects of this class share.
struct LightStrands : MaterialEffect {
    s32 strand_count;          // 25
    Ptr<LightStrand> strands;  // shared by all effects of the class
    u8 unknown_388[12];
};
static_assert(sizeof(LightStrands) == 400);

struct LightStrand : TurningArc {
    f32 outer_height;  // of the outer edge
    f32 inner_height;  // of the inner edge
};
static_assert(sizeof(LightStrand) == 52);

void light_strands_destroy(Ptr<LightStrands> effect);
void light_strands_draw(Ptr<LightStrands> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<s32> light_strands_count{0x3544BC};          // live effects, which use shared_strands
inline constexpr Ptr<Ptr<LightStrand>> shared_strands{0x3544C0};  // of all such effects; null without one
inline constexpr Ptr<u32> light_strands_node_type{0x3544C4};

}  // namespace title
