// Lets particles rise from a disc in a level, by command or in a cycle of its own with a sound.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct ParticleVent : SpriteEffect {
    Ptr<VentParticle> particles;  // one for each sprite; owned
    f32 emission_timer;           // seconds since particles appeared
    Vec4 colour;                  // red, green, blue, alpha; of particles that appear while it is lit
    f32 particle_size;            // at the start, in units of 50
    f32 disc_radius;              // of the disc
    f32 rise_speed;               // factor for all particles
    u32 is_cycling;               // it warms up, is lit and goes out by itself
    f32 out_time;                 // seconds before it warms up again
    f32 lit_time;                 // seconds
    f32 cycle_timer;              // seconds in this part of the cycle
    f32 greatest_height;          // of a particle above the disc, in the present draw
    Ptr<f32> volume_half_height;  // in the level object's volume; null without a level object
    Ptr<f32> volume_centre_y;     // in the level object's volume; null without a level object
    Ptr<NamedObject> owner;       // level object whose sound goes with the cycle; null: none
    u8 unknown_468[12];
};
static_assert(sizeof(ParticleVent) == 480);

/// Rising particle.
struct VentParticle {
    f32 age;     // 0 to 1, in seconds
    f32 size;    // at the start
    f32 height;  // above the disc
    f32 rise_speed;
    u32 is_dim;  // it appeared in the warm-up and stays grey
};
static_assert(sizeof(VentParticle) == 20);

void particle_vent_draw(Ptr<ParticleVent> effect, const Mat4& matrix, bool draw_now);

// What level objects say about it

void particle_vent_set_radius(Ptr<ParticleVent> effect, f32 radius);
void particle_vent_set_particle_size(Ptr<ParticleVent> effect, f32 size);
void particle_vent_set_rise_speed(Ptr<ParticleVent> effect, f32 speed);

/// Whether the effect warms up, is lit and goes out by itself, and how many seconds it stays out and lit.
void particle_vent_set_cycling(Ptr<ParticleVent> effect, u32 cycling);
void particle_vent_set_out_time(Ptr<ParticleVent> effect, f32 time);
void particle_vent_set_lit_time(Ptr<ParticleVent> effect, f32 time);

/// The level object whose sound goes with the cycle.
void particle_vent_set_owner(Ptr<ParticleVent> effect, Ptr<NamedObject> owner);

inline constexpr Ptr<u32> particle_vent_node_type{0x3538F0};

inline constexpr Text disc_sound_suffix{0x20C31C, " sound"};  // behind the name of the level object

}  // namespace title
