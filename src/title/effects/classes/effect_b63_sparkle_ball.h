// Shows the ball of shrinking sparkles that flies with several spells.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B63. Shows the ball of shrinking sparkles that flies with several spells.
struct EffectB63 : ColouredEffect {
    f32 intensity;  // of the ball: factor of its radius and of its sparkles; at most 1
    EffectMaterial material;
    EffectGeometry sprites;        // of the sparkles, in the world
    Ptr<FadingParticle> sparkles;  // one for each sprite; owned
    f32 emission_timer;            // seconds since sparkles appeared
    Vec4 colour;                   // red, green, blue, alpha
};
static_assert(sizeof(EffectB63) == 432);

inline constexpr Ptr<u32> effect_b63_node_type{0x354540};
inline constexpr Ptr<u32> effect_b63_users{0x354544};

void effect_b63_draw(Ptr<EffectB63> effect, const Mat4& matrix, bool draw_now);

/// Gives the ball twice this intensity, at most 1.
void effect_b63_set_intensity(Ptr<EffectB63> effect, f32 intensity);

}  // namespace title
