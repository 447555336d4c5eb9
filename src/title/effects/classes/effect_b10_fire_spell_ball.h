// Shows the ball of shrinking sprites that flies with the fire spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B10. Shows the ball of shrinking sprites that flies with the fire spell.
struct EffectB10 : PhasedEffect {
    f32 intensity;  // size of the fire, at most 1
    EffectMaterial material;
    EffectGeometry sprites;         // 75
    Ptr<FadingParticle> particles;  // one for each sprite; owned
    f32 emission_timer;             // seconds since particles appeared
    Vec4 colour;                    // red, green, blue, alpha
    EffectGeometry second_sprites;  // 75; they are moved and counted, but never drawn
    f32 second_emission_timer;
    Ptr<FadingParticle> second_particles;  // one for each of second_sprites; owned
    u8 unknown_456[8];
};
static_assert(sizeof(EffectB10) == 464);

inline constexpr Ptr<u32> effect_b10_node_type{0x3526D0};
inline constexpr Ptr<u32> effect_b10_users{0x3526D4};

/// Seconds between two moments at which particles of the densest clouds appear.
inline constexpr Ptr<const f32> dense_particle_period{0x20C220};

inline constexpr Ptr<char> fire_texture_name{0x20C224};  // also of class B43

/// Command 1 starts the sprites at the given rate, command 4 lets them run out.
inline constexpr Original<void(Ptr<EffectB10> effect, EffectCommand command, f32 value)> effect_b10_command{0x00103070};

/// Runs the phase and makes a stopped effect idle once neither sprite pool holds a live sprite.
inline constexpr Original<void(Ptr<EffectB10> effect)> effect_b10_update{0x00103100};

/// Destroy callback: frees both sprite pools, their life arrays and the material.
inline constexpr Original<void(Ptr<EffectB10> effect)> effect_b10_destroy{0x001031C0};

/// Draw callback: queues the effect, or when called back makes and ages the sprites of both pools and draws the first
/// pool.
inline constexpr Original<void(Ptr<EffectB10> effect, const Mat4& matrix, bool draw_now)> effect_b10_draw{0x00103210};

/// Sets radius and sprite size of the effect to twice the given value, at most 1.0, and returns the effect.
inline constexpr Original<Ptr<EffectObject>(Ptr<EffectB10> effect, f32 intensity)> effect_b10_set_intensity{0x00103920};

/// Builds an idle B10 effect with its two sprite pools and returns it.
inline constexpr Original<Ptr<EffectB10>(Ptr<char> name, u32 node_type, u32 size)> effect_b10_construct{0x001039C0};

/// Creates a B10 effect, a ball of shrinking sprites that the fire spell uses.
inline constexpr Original<Ptr<EffectB10>(Ptr<char> name)> effect_b10_create{0x00103AF0};

}  // namespace title
