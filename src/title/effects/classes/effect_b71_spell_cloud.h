// A cloud of glowing sprites that flies as a spell, in a size and colour that follow its strength.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B71. Runs the cloud of glowing sprites that flies as a spell, in a size and colour that follow its
/// strength.
struct EffectB71 : PhasedEffect {
    f32 strength;  // of the spell, 0 to 1; gives new particles their colour
    EffectMaterial material;
    EffectGeometry trail_sprites;  // 150 for the particles left behind, in the world
    Ptr<TrailParticle> particles;  // one for each of trail_sprites; owned
    f32 emission_timer;            // seconds since particles appeared
    EffectGeometry cloud_sprites;  // 50, in the space of the effect
    Ptr<f32> cloud_sizes;          // full size of each of cloud_sprites; owned
    u8 unknown_436[12];
};
static_assert(sizeof(EffectB71) == 448);

inline constexpr Ptr<u32> effect_b71_node_type{0x354598};
inline constexpr Ptr<u32> effect_b71_users{0x35459C};

/// Runs the fade and makes a stopped effect idle once its last trail sprite is gone.
inline constexpr Original<void(Ptr<EffectB71> effect)> effect_b71_update{0x0012C210};

/// Destroy callback: frees both sprite sets, their arrays and the material.
inline constexpr Original<void(Ptr<EffectB71> effect)> effect_b71_destroy{0x0012C2C0};

/// Draw callback: queues the effect, or when called back makes and shrinks the trail sprites and draws trail and core.
inline constexpr Original<void(Ptr<EffectB71> effect, const Mat4& matrix, bool draw_now)> effect_b71_draw{0x0012C310};

/// Scatters the core sprites anew in a cloud of the given size and sets how far the trail spreads.
inline constexpr Original<void(Ptr<EffectB71> effect, f32 size)> effect_b71_set_size{0x0012C760};

/// Sets the colour of the core, and of trail sprites to come, by the strength of the spell.
inline constexpr Original<void(Ptr<EffectB71> effect, f32 strength)> effect_b71_set_strength{0x0012C950};

/// Gives the present colour of the core as red, green, blue and alpha.
inline constexpr Original<void(Ptr<EffectB71> effect, Vec4& colour)> effect_b71_get_colour{0x0012CA40};

/// Builds an idle B71 effect with core and trail sprites and returns it.
inline constexpr Original<Ptr<EffectB71>(Ptr<char> name, u32 node_type, u32 size)> effect_b71_construct{0x0012CB20};

/// Creates a B71 effect, a cloud of glowing sprites with a trail.
inline constexpr Original<Ptr<EffectB71>(Ptr<char> name)> effect_b71_create{0x0012CC10};

}  // namespace title
