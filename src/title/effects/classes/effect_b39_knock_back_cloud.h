// Shows the dark blue cloud with its stream of particles that flies with the knock-back spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B39. Shows the dark blue cloud with its stream of particles that flies with the knock-back spell.
struct EffectB39 : MaterialEffect {
    EffectGeometry particle_sprites;  // 150, in the world
    Ptr<TrailParticle> particles;     // one for each of particle_sprites; owned
    f32 emission_timer;               // seconds since particles appeared
    EffectGeometry cloud;             // 50, around the effect
    Ptr<f32> cloud_sizes;             // half widths of the sprites in cloud without any fade; owned
};
static_assert(sizeof(EffectB39) == 432);

inline constexpr Ptr<u32> effect_b39_node_type{0x353970};
inline constexpr Ptr<u32> effect_b39_users{0x353974};

/// Destroy callback: frees the cloud, the particles and the material.
inline constexpr Original<void(Ptr<EffectB39> effect)> effect_b39_destroy{0x00118210};

/// Draw callback: does nothing while idle; else queues the effect, or when called back makes and ages the particles and
/// draws both sprite sets.
inline constexpr Original<void(Ptr<EffectB39> effect, const Mat4& matrix, bool draw_now)> effect_b39_draw{0x00118260};

/// Gives the fifty sprites of the cloud new random places and sizes for a scale; the knock-back spell calls it before
/// each start.
inline constexpr Original<void(Ptr<EffectB39> effect, f32 scale)> effect_b39_place_cloud{0x00118620};

/// Builds an idle B39 effect with its cloud and its 150 free particles and returns it.
inline constexpr Original<Ptr<EffectB39>(Ptr<char> name, u32 node_type, u32 size)> effect_b39_construct{0x001188A0};

/// Creates a B39 effect, a dark blue cloud that leaves a stream of shrinking particles behind.
inline constexpr Original<Ptr<EffectB39>(Ptr<char> name)> effect_b39_create{0x00118990};

}  // namespace title
