// Shows the dark blue cloud with its stream of particles that flies with the knock-back spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_particles.h"
#include "title/effects/trailing_cloud.h"
#include "title/records.h"

namespace title {

struct EffectB39 : MaterialEffect {
    TrailingCloud cloud;
};
static_assert(sizeof(EffectB39) == 432);

inline constexpr Ptr<u32> effect_b39_node_type{0x353970};
inline constexpr Ptr<u32> effect_b39_users{0x353974};

void effect_b39_destroy(Ptr<EffectB39> effect);
void effect_b39_draw(Ptr<EffectB39> effect, const Mat4& matrix, bool draw_now);

/// Scatters the cloud anew, as large as the scale says.
void effect_b39_place_cloud(Ptr<EffectB39> effect, f32 scale);

}  // namespace title
