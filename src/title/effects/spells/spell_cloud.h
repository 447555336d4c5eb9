// A cloud of glowing sprites that flies as a spell, in a size and colour that follow its strength.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/trailing_cloud.h"
#include "title/records.h"

namespace title {

/// Runs the cloud of glowing sprites that flies as a spell, in a size and colour that follow its strength.
struct SpellCloud : PhasedEffect {
    f32 strength;  // of the spell, 0 to 1; gives new particles their colour
    EffectMaterial material;
    TrailingCloud cloud;
    u8 unknown_436[12];
};
static_assert(sizeof(SpellCloud) == 448);

void spell_cloud_destroy(Ptr<SpellCloud> effect);
void spell_cloud_draw(Ptr<SpellCloud> effect, const Mat4& matrix, bool draw_now);

// How the strength of a spell shows. From 0.8 on the cloud turns from orange to green.

void spell_cloud_set_size(Ptr<SpellCloud> effect, f32 size);
void spell_cloud_set_strength(Ptr<SpellCloud> effect, f32 strength);
void spell_cloud_get_colour(Ptr<SpellCloud> effect, Vec4& colour);

inline constexpr Ptr<u32> spell_cloud_node_type{0x354598};

}  // namespace title
