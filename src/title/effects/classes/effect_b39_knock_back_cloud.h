// Shows the dark blue cloud with its stream of particles that flies with the knock-back spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

/// Its sprites stream out behind the cloud.
struct EffectB39 : SpriteEffect {
    Ptr<TrailParticle> particles;  // one for each of the sprites; owned
    f32 emission_timer;            // seconds since particles appeared
    EffectGeometry cloud;          // around the effect
    Ptr<f32> cloud_sizes;          // half widths of the sprites in cloud without any fade; owned
};
static_assert(sizeof(EffectB39) == 432);

inline constexpr Ptr<u32> effect_b39_node_type{0x353970};
inline constexpr Ptr<u32> effect_b39_users{0x353974};

void effect_b39_destroy(Ptr<EffectB39> effect);
void effect_b39_draw(Ptr<EffectB39> effect, const Mat4& matrix, bool draw_now);

/// Scatters the cloud anew, as large as the scale says.
void effect_b39_place_cloud(Ptr<EffectB39> effect, f32 scale);

}  // namespace title
