// Shows the ball of shrinking sprites that flies with the fire spell.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

struct FireSpellBall : PhasedEffect {
    f32 intensity;  // size of the fire, at most 1
    EffectMaterial material;
    EffectGeometry sprites;         // 75
    Ptr<FadingParticle> particles;  // one for each sprite; owned
    f32 emission_timer;             // seconds since particles appeared
    u8 unused_colour[16];
    EffectGeometry unseen_sprites;  // 75; they are never drawn, but the effect lasts until they are gone
    f32 unseen_emission_timer;
    Ptr<FadingParticle> unseen_particles;  // one for each of unseen_sprites; owned
    u8 unknown_456[8];
};
static_assert(sizeof(FireSpellBall) == 464);

void fire_spell_ball_destroy(Ptr<FireSpellBall> effect);
void fire_spell_ball_draw(Ptr<FireSpellBall> effect, const Mat4& matrix, bool draw_now);

/// Makes the fire as large as the strength of its spell, 0 to 1, says. From half the strength on it has its full size.
void fire_spell_ball_set_intensity(Ptr<FireSpellBall> effect, f32 strength);

inline constexpr Ptr<u32> fire_spell_ball_node_type{0x3526D0};

/// Seconds between two moments at which particles of the densest clouds appear.
inline constexpr Number dense_particle_period{0x20C220, 0.01};

inline constexpr Text fire_texture_name{0x20C224, "fire.tga"};  // also of the fire spell charge

}  // namespace title
