// Lets particles appear on a ball round an object, with a sound, until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

struct ParticleBall : CommandedEffect {
    Ptr<NamedObject> object;  // whose sound goes with the effect; null: none
    EffectState state;
    f32 progress;  // since the last command, 0 to 1
    f32 rate;      // progress in a second
    f32 scale;     // of the ball and of the particles
    EffectMaterial material;
    EffectGeometry sprites;         // 150, one for each particle
    Ptr<FadingParticle> particles;  // one for each sprite; owned
    f32 emission_timer;             // seconds since a particle appeared
    Vec4 colour;                    // red, green, blue, alpha
    // In the volume of the level object; null without one.
    Ptr<f32> volume_half_width;
    Ptr<f32> volume_half_height;
    Ptr<f32> volume_half_depth;
    Ptr<f32> volume_centre_z;
    f32 launch_value;  // counter_acceleration of the bolt that it becomes, in units of 400
    u8 unknown_452[12];
};
static_assert(sizeof(ParticleBall) == 464);

void particle_ball_command(Ptr<ParticleBall> effect, EffectCommand command, f32 value);
void particle_ball_draw(Ptr<ParticleBall> effect, const Mat4& matrix, bool draw_now);
u32 particle_ball_get_state(Ptr<ParticleBall> effect);
void particle_ball_destroy(Ptr<ParticleBall> effect);

/// Sets the size of the ball and of its particles.
void particle_ball_set_scale(Ptr<ParticleBall> effect, f32 scale);

/// How the bolt that the ball becomes is slowed down; see launch_value.
void particle_ball_set_launch_value(Ptr<ParticleBall> effect, f32 value);
f64 particle_ball_get_launch_value(Ptr<ParticleBall> effect);

inline constexpr Ptr<u32> particle_ball_node_type{0x353918};

}  // namespace title
