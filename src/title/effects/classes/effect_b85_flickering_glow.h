// Shows a glow from which flickering particles fall.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct EffectB85 : ColouredEffect {
    EffectSprite glow;
    EffectMaterial particle_material;
    EffectGeometry sprites;       // of the particles
    Ptr<FallingSpark> particles;  // one for each sprite; owned
    f32 emission_timer;           // seconds since a particle appeared
    Vec4 particle_colour;         // red, green, blue, alpha
};
static_assert(sizeof(EffectB85) == 544);

inline constexpr Ptr<u32> effect_b85_node_type{0x35597C};
inline constexpr Ptr<u32> effect_b85_users{0x355980};

void effect_b85_destroy(Ptr<EffectB85> effect);
void effect_b85_draw(Ptr<EffectB85> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
