// Shows a glow from which flickering particles fall.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B85. Shows a glow from which flickering particles fall.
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

/// Sets the colours of glow and particles that belong to parameter 0.
inline constexpr Original<void(Ptr<EffectB85> effect), Registers<EAX>> effect_b85_refresh_colours{0x001369F0};

/// Launch handler: fires an effect of its kind through the second spell-effect controller, as strong as its fade
/// whatever the caller says.
inline constexpr Original<void(Ptr<EffectB85> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b85_launch{0x00136AB0};

/// Update callback: moves the fade on; a stopping effect becomes idle when its fade is over and no particle is left.
inline constexpr Original<void(Ptr<EffectB85> effect)> effect_b85_update{0x00136AE0};

/// Builds an idle effect with a glow and fifty free particles and returns it.
inline constexpr Original<Ptr<EffectB85>(Ptr<char> name, u32 node_type, u32 size)> effect_b85_construct{0x00136B90};

/// Create routine of the effect name table: builds and returns a B85 effect.
inline constexpr Original<Ptr<EffectB85>(Ptr<char> name)> effect_b85_create{0x00136C60};

/// Destroy callback: frees the particles and both materials.
inline constexpr Original<void(Ptr<EffectB85> effect)> effect_b85_destroy{0x00136C80};

/// Draw callback: queues the effect, or when called back lets particles appear, fall and shrink and draws them with the
/// glow.
inline constexpr Original<void(Ptr<EffectB85> effect, const Mat4& matrix, bool draw_now)> effect_b85_draw{0x00136CC0};

}  // namespace title
