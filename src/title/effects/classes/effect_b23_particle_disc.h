// Lets particles rise from a disc in a level, by command or in a cycle of its own with a sound.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct EffectB23 : SpriteEffect {
    Ptr<EffectB23Particle> particles;  // one for each sprite; owned
    f32 emission_timer;                // seconds since particles appeared
    Vec4 colour;                       // red, green, blue, alpha; of particles that appear while it is lit
    f32 particle_size;                 // at the start, in units of 50
    f32 disc_radius;                   // of the disc
    f32 rise_speed;                    // factor for all particles
    u32 is_cycling;                    // it warms up, is lit and goes out by itself
    f32 out_time;                      // seconds before it warms up again
    f32 lit_time;                      // seconds
    f32 cycle_timer;                   // seconds in this part of the cycle
    f32 greatest_height;               // of a particle above the disc, in the present draw
    Ptr<f32> volume_half_height;       // in the level object's volume; null without a level object
    Ptr<f32> volume_centre_y;          // in the level object's volume; null without a level object
    Ptr<NamedObject> owner;            // level object whose sound goes with the cycle; null: none
    u8 unknown_468[12];
};
static_assert(sizeof(EffectB23) == 480);

/// Rising particle.
struct EffectB23Particle {
    f32 age;     // 0 to 1, in seconds
    f32 size;    // at the start
    f32 height;  // above the disc
    f32 rise_speed;
    u32 is_dim;  // it appeared in the warm-up and stays grey
};
static_assert(sizeof(EffectB23Particle) == 20);

inline constexpr Ptr<u32> effect_b23_node_type{0x3538F0};
inline constexpr Ptr<u32> effect_b23_users{0x3538F4};

inline constexpr Ptr<const f32> warm_up_grey{0x20C328};  // grey of particles that appear in the warm-up, 0 to 255

inline constexpr Ptr<char> disc_sound_suffix{0x20C31C};  // behind the name of the level object

void effect_b23_draw(Ptr<EffectB23> effect, const Mat4& matrix, bool draw_now);

// What level objects say about it

void effect_b23_set_radius(Ptr<EffectB23> effect, f32 radius);
void effect_b23_set_particle_size(Ptr<EffectB23> effect, f32 size);
void effect_b23_set_rise_speed(Ptr<EffectB23> effect, f32 speed);

/// Whether the effect warms up, is lit and goes out by itself, and how many seconds it stays out and lit.
void effect_b23_set_cycling(Ptr<EffectB23> effect, u32 cycling);
void effect_b23_set_out_time(Ptr<EffectB23> effect, f32 time);
void effect_b23_set_lit_time(Ptr<EffectB23> effect, f32 time);

/// The level object whose sound goes with the cycle.
void effect_b23_set_owner(Ptr<EffectB23> effect, Ptr<NamedObject> owner);

}  // namespace title
