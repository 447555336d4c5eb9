// Shows a glow from which flickering particles fall.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

struct FlickeringGlow : ColouredEffect {
    EffectSprite glow;
    EffectMaterial particle_material;
    EffectGeometry sprites;       // of the particles
    Ptr<FallingSpark> particles;  // one for each sprite; owned
    f32 emission_timer;           // seconds since a particle appeared
    Vec4 particle_colour;         // red, green, blue, alpha
};
static_assert(sizeof(FlickeringGlow) == 544);

void flickering_glow_destroy(Ptr<FlickeringGlow> effect);
void flickering_glow_draw(Ptr<FlickeringGlow> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> flickering_glow_node_type{0x35597C};

}  // namespace title
