// A spinning ribbon that pops up with a wobble, climbs round its place and carries a second effect.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Runs a spinning ribbon that pops up with a wobble and carries a second effect.
struct WobblingRibbon : PhasedEffect {
    EffectMaterial ribbon_material;
    f32 angle;                      // to which it has turned; radians
    f32 wobble_phase;               // radians; after two turns the ribbon keeps its size
    s32 has_full_size;              // always 1; 0: it is 0.4 of its size
    EffectMaterial skirt_material;  // of the plain shape at its foot; without textures
    Ptr<EffectObject> child;        // one of shared_effects, borrowed; null: none
    u8 unknown_492[4];
};
static_assert(sizeof(WobblingRibbon) == 496);

void wobbling_ribbon_destroy(Ptr<WobblingRibbon> effect);

/// Fills the table of sines and cosines.
void wobbling_ribbon_prepare();

/// Nobody knows the exact shape at the foot of the ribbon.
inline constexpr Original<void(Ptr<WobblingRibbon> effect, const Mat4& matrix, bool draw_now)> wobbling_ribbon_draw{
    0x0012D3A0};

inline constexpr Ptr<u32> wobbling_ribbon_node_type{0x3545A8};

}  // namespace title
