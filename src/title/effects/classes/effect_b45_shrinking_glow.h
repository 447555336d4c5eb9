// Shows a glow with small particles that darken and shrink around it, in one of two colours.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_sprite.h"
#include "title/records.h"

namespace title {

/// Effect of class B45. Shows a glow with small particles that darken and shrink around it, in one of two colours.
struct EffectB45 : SpriteEffect {
    Ptr<FadingParticle> particles;  // one for each sprite; owned
    f32 emission_timer;             // seconds since a particle appeared
    Vec4 particle_colour;           // red, green, blue, alpha
    f32 colour_set;                 // 0: the first colours and sizes, 1: the second
    EffectSprite glow;
};
static_assert(sizeof(EffectB45) == 544);

inline constexpr Ptr<u32> effect_b45_node_type{0x3539A0};
inline constexpr Ptr<u32> effect_b45_users{0x3539A4};

inline constexpr Ptr<char> darkening_particle_texture_name{0x20C5E0};

/// Builds an idle B45 effect with a glow and 250 free particles in the first colours and returns it.
inline constexpr Original<Ptr<EffectB45>(Ptr<char> name, u32 node_type, u32 size)> effect_b45_construct{0x0011B210};

/// Creates a B45 effect, a glow with small particles that darken and shrink around it.
inline constexpr Original<Ptr<EffectB45>(Ptr<char> name)> effect_b45_create{0x0011B300};

/// Draw callback: does nothing while idle; else queues the effect, or when called back makes and ages the particles and
/// draws them with the glow.
inline constexpr Original<void(Ptr<EffectB45> effect, const Mat4& matrix, bool draw_now)> effect_b45_draw{0x0011B320};

/// Switches the effect to its second set of colours and sizes, for good.
inline constexpr Original<void(Ptr<EffectB45> effect)> effect_b45_set_second_colours{0x0011B910};

}  // namespace title
