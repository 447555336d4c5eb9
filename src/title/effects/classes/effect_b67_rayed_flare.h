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
    u32 ray_count;                // 80
    Ptr<PulsingRay> rays;         // the last 40 have no length; owned
    Ptr<EffectLight> light;       // hangs on the effect; owned
    u8 unknown_648[8];
};
static_assert(sizeof(EffectB67) == 656);

inline constexpr Ptr<u32> effect_b67_node_type{0x354578};
inline constexpr Ptr<u32> effect_b67_users{0x35457C};

/// Command 1 starts one run at the given rate and lets the light shine on the rooms; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB67> effect, EffectCommand command, f32 value)> effect_b67_command{0x001296F0};

/// Fades in, then out, lets the rays pulse and detaches the light at the end.
inline constexpr Original<void(Ptr<EffectB67> effect)> effect_b67_update{0x00129760};

/// Builds an idle B67 effect with its rays, sparks and a light that hangs on it, and returns it.
inline constexpr Original<Ptr<EffectB67>(Ptr<char> name, u32 node_type, u32 size)> effect_b67_construct{0x001298E0};

/// Creates a B67 effect, a single flare with rays, falling sparks and a light.
inline constexpr Original<Ptr<EffectB67>(Ptr<char> name)> effect_b67_create{0x00129C20};

/// Destroy callback: destroys the light and frees rays, sparks and materials.
inline constexpr Original<void(Ptr<EffectB67> effect)> effect_b67_destroy{0x00129C40};

/// Draw callback: queues the effect, or when called back moves the sparks, refreshes the light and draws rays, sparks
/// and glow.
inline constexpr Original<void(Ptr<EffectB67> effect, const Mat4& matrix, bool draw_now)> effect_b67_draw{0x00129CC0};

}  // namespace title
