// A glow with falling particles that can change between two colours.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/records.h"

namespace title {

/// Runs a glow with falling particles that can change between two colours.
struct TwoColourGlow : ColouredEffect {
    f32 colour_blend;  // 0: green, 1: red
    EffectSprite glow;
    EffectMaterial spark_material;
    Vec4 spark_colour;              // red, green, blue, alpha
    FallingPoints sparks;           // 25, in the world
    FallingPoints mirrored_sparks;  // 25; moved and drawn instead of the others while is_mirrored is set
};
static_assert(sizeof(TwoColourGlow) == 576);

void two_colour_glow_destroy(Ptr<TwoColourGlow> effect);
void two_colour_glow_draw(Ptr<TwoColourGlow> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> two_colour_glow_node_type{0x3548D4};

}  // namespace title
