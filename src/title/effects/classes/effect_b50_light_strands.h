// Turning strands of light that all effects of class B50 share.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/turning_arcs.h"
#include "title/records.h"

namespace title {

/// Effect of class B50. Keeps the turning strands of light that all effects of this class share.
struct EffectB50 : MaterialEffect {
    s32 strand_count;              // 25
    Ptr<EffectB50Strand> strands;  // shared by all effects of the class
    u8 unknown_388[12];
};
static_assert(sizeof(EffectB50) == 400);

/// Turning strand of class B50.
struct EffectB50Strand : TurningArc {
    f32 outer_height;  // of the outer edge
    f32 inner_height;  // of the inner edge
};
static_assert(sizeof(EffectB50Strand) == 52);

inline constexpr Ptr<s32> effect_b50_count{0x3544BC};                 // live effects, which use shared_strands
inline constexpr Ptr<Ptr<EffectB50Strand>> shared_strands{0x3544C0};  // of all B50 effects; null without one
inline constexpr Ptr<u32> effect_b50_node_type{0x3544C4};
inline constexpr Ptr<s32> shared_strand_count{0x3544C8};  // 25
inline constexpr Ptr<u32> effect_b50_users{0x3544CC};

/// 2 entries; red, green, blue, 0 to 255; a strand has a colour between the two.
inline constexpr Ptr<const Vec3> strand_colours{0x21AFFC};

void effect_b50_destroy(Ptr<EffectB50> effect);
void effect_b50_draw(Ptr<EffectB50> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
