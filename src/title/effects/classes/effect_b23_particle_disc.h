// Lets particles rise from a disc in a level, by command or in a cycle of its own with a sound.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B23. Lets particles rise from a disc in a level, by command or in a cycle of its own with a sound.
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

/// Rising particle of class B23.
struct EffectB23Particle {
    f32 age;     // 0 to 1, in seconds
    f32 size;    // at the start
    f32 height;  // above the disc
    f32 rise_speed;
    u32 is_dim;  // it appeared in the warm-up and stays grey
};
static_assert(sizeof(EffectB23Particle) == 20);

inline constexpr Ptr<u32> effect_b23_node_type{0x3538F0};  // node type
inline constexpr Ptr<u32> effect_b23_users{0x3538F4};

inline constexpr Ptr<const f32> warm_up_grey{0x20C328};  // grey of particles that appear in the warm-up, 0 to 255

inline constexpr Ptr<char> disc_sound_suffix{0x20C31C};  // behind the name of the level object

/// Commands 1, 2 and 4 light the emitter, warm it up or put it out; command 4 also ends its own cycle.
inline constexpr Original<void(Ptr<EffectB23> effect, EffectCommand command, f32 value)> effect_b23_command{0x0010CE00};

/// Runs the state timer and, when the emitter cycles by itself, its change between warm-up, lit and out with the sound
/// of its owner.
inline constexpr Original<void(Ptr<EffectB23> effect)> effect_b23_update{0x0010CE70};

/// Builds a B23 effect that is out, with its 300 particles, and returns it.
inline constexpr Original<Ptr<EffectB23>(Ptr<char> name, u32 node_type, u32 size)> effect_b23_construct{0x0010D010};

/// Creates a B23 effect, an emitter whose particles rise from a disc and go dark.
inline constexpr Original<Ptr<EffectB23>(Ptr<char> name)> effect_b23_create{0x0010D150};

/// Draw callback: queues the effect, or when called back makes, moves, ages and draws the particles and reports the
/// highest one.
inline constexpr Original<void(Ptr<EffectB23> effect, const Mat4& matrix, bool draw_now)> effect_b23_draw{0x0010D170};

/// Sets the radius of the disc from which the particles rise.
inline constexpr Original<void(Ptr<EffectB23> effect, f32 radius)> effect_b23_set_radius{0x0010D840};

/// Sets the start size of new particles to the given value times a title constant.
inline constexpr Original<void(Ptr<EffectB23> effect, f32 size)> effect_b23_set_particle_size{0x0010D860};

/// Sets the factor by which all particles rise faster or slower.
inline constexpr Original<void(Ptr<EffectB23> effect, f32 speed)> effect_b23_set_rise_speed{0x0010D880};

/// Lets the emitter change by itself between warm-up, lit and out; 0 ends that.
inline constexpr Original<void(Ptr<EffectB23> effect, u32 cycling)> effect_b23_set_cycling{0x0010D8A0};

/// Sets how long a cycling emitter stays out before it warms up again.
inline constexpr Original<void(Ptr<EffectB23> effect, f32 time)> effect_b23_set_out_time{0x0010D8B0};

/// Sets how long a cycling emitter stays lit.
inline constexpr Original<void(Ptr<EffectB23> effect, f32 time)> effect_b23_set_lit_time{0x0010D8D0};

/// Names the level object whose sound the cycle starts and stops.
inline constexpr Original<void(Ptr<EffectB23> effect, Ptr<NamedObject> owner)> effect_b23_set_owner{0x0010D8F0};

}  // namespace title
