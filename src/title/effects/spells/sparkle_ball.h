// Shows the ball of shrinking sparkles that flies with several spells.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct SparkleBall : ColouredEffect {
    f32 intensity;  // of the ball: factor of its radius and of its sparkles; at most 1
    EffectMaterial material;
    EffectGeometry sprites;        // of the sparkles, in the world
    Ptr<FadingParticle> sparkles;  // one for each sprite; owned
    f32 emission_timer;            // seconds since sparkles appeared
    Vec4 colour;                   // red, green, blue, alpha
};
static_assert(sizeof(SparkleBall) == 432);

void sparkle_ball_draw(Ptr<SparkleBall> effect, const Mat4& matrix, bool draw_now);

/// Gives the ball twice this intensity, at most 1.
void sparkle_ball_set_intensity(Ptr<SparkleBall> effect, f32 intensity);

inline constexpr Ptr<u32> sparkle_ball_node_type{0x354540};

}  // namespace title
