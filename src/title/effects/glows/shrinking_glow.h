// Shows a glow with small particles that darken and shrink around it, in one of two colours.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct ShrinkingGlow : SpriteEffect {
    Ptr<FadingParticle> particles;  // one for each sprite; owned
    f32 emission_timer;             // seconds since a particle appeared
    Vec4 particle_colour;           // red, green, blue, alpha
    f32 colour_set;                 // 0: the first colours and sizes, 1: the second
    EffectSprite glow;
};
static_assert(sizeof(ShrinkingGlow) == 544);

void shrinking_glow_draw(Ptr<ShrinkingGlow> effect, const Mat4& matrix, bool draw_now);

/// Gives the effect its other colours and larger particles.
void shrinking_glow_set_second_colours(Ptr<ShrinkingGlow> effect);

inline constexpr Ptr<u32> shrinking_glow_node_type{0x3539A0};

}  // namespace title
