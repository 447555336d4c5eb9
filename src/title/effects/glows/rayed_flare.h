// Shows a single flare with pulsing rays, falling sparks and a light.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/records.h"

namespace title {

struct RayedFlare : PhasedEffect {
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
static_assert(sizeof(RayedFlare) == 656);

void rayed_flare_destroy(Ptr<RayedFlare> effect);
void rayed_flare_draw(Ptr<RayedFlare> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> rayed_flare_node_type{0x354578};

}  // namespace title
