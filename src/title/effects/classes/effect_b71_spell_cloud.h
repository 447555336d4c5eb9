// A cloud of glowing sprites that flies as a spell, in a size and colour that follow its strength.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/trailing_cloud.h"
#include "title/records.h"

namespace title {

/// Effect of class B71. Runs the cloud of glowing sprites that flies as a spell, in a size and colour that follow its
/// strength.
struct EffectB71 : PhasedEffect {
    f32 strength;  // of the spell, 0 to 1; gives new particles their colour
    EffectMaterial material;
    TrailingCloud cloud;
    u8 unknown_436[12];
};
static_assert(sizeof(EffectB71) == 448);

inline constexpr Ptr<u32> effect_b71_node_type{0x354598};
inline constexpr Ptr<u32> effect_b71_users{0x35459C};

void effect_b71_destroy(Ptr<EffectB71> effect);
void effect_b71_draw(Ptr<EffectB71> effect, const Mat4& matrix, bool draw_now);

// How the strength of a spell shows. From 0.8 on the cloud turns from orange to green.

void effect_b71_set_size(Ptr<EffectB71> effect, f32 size);
void effect_b71_set_strength(Ptr<EffectB71> effect, f32 strength);
void effect_b71_get_colour(Ptr<EffectB71> effect, Vec4& colour);

}  // namespace title
