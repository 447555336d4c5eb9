// Shows a single flare with pulsing rays, falling sparks and a light.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b19_cutting_spell_star.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B67. Shows a single flare with pulsing rays, falling sparks and a light.
struct EffectB67 : PhasedEffect {
    EffectSprite glow;
    EffectMaterial spark_material;
    Vec4 spark_colour;            // red, green, blue, alpha
    FallingPoints sparks;         // 100, in the world
    EffectMaterial ray_material;  // without textures
    u32 ray_count;                // 40
    Ptr<PulsingRay> rays;         // owned
    Ptr<EffectLight> light;       // hangs on the effect; owned
    u8 unknown_648[8];
};
static_assert(sizeof(EffectB67) == 656);

inline constexpr Ptr<u32> effect_b67_node_type{0x354578};
inline constexpr Ptr<u32> effect_b67_users{0x35457C};

void effect_b67_destroy(Ptr<EffectB67> effect);
void effect_b67_draw(Ptr<EffectB67> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
