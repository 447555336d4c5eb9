// Registers kinds of particle effects by name and holds the settings from which their emitters start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// One of four influences on the particles of an emitter.
struct ParticleBehaviour {
    s32 kind;           // 0: none; 1: pulls with acceleration; 2 to 7 use values, their effect is not known
    Vec3 acceleration;  // such as gravity
    f32 values[4];
    u8 mark;  // cleared when kinds 4 to 7 are set, used while the emitter runs
    u8 unknown_33[15];
};
static_assert(sizeof(ParticleBehaviour) == 48);

/// Parameters that a definition gives to each of its emitters.
struct ParticleParams {
    enum Flag : u32 {
        colours_grow = 0xF,  // a bit for each colour rate that is above 0: red, green, blue, alpha
        colours_change = 0x10,
        sizes_change = 0x20,
    };

    f32 running_time;  // in an emitter's copy: since its start
    f32 parameter_1;   // its effect is not known, as with the other numbered ones
    f32 spin;          // of new particles
    f32 least_speed;   // at which particles start
    f32 speed_range;   // greatest minus least speed
    u32 flags;
    f32 colour_rates[4];  // red, green, blue, alpha, for each second
    f32 size_rates[2];    // half width and half height, for each second
    f32 parameter_3;
    ParticleBehaviour behaviours[4];
    f32 emission_rate;  // particles in a second
    b8 has_switch_value;
    u8 unknown_249[3];
    f32 switch_value;
    f32 parameter_5;
};
static_assert(sizeof(ParticleParams) == 260);

/// Registered kind of particles with its handlers and parameters.
struct ParticleDef {
    char name[32];
    /// Sum of its characters, each with its sign.
    s32 name_hash;
    /// Fills shape and params before the first emitter starts.
    Callback<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)> build;
    s32 emitter_count;
    /// Freed with the last emitter.
    Ptr<ParticleShapeBlock> shape;
    /// Each emitter gets a copy.
    ParticleParams params;
    /// Called with each new emitter; null: none, also below.
    Callback<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node)> spawn;
    /// Called before an emitter is freed.
    Callback<void(Ptr<ParticleEmitter> emitter)> release;
    /// Called before the particles move.
    Callback<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix)> update;
    /// Null: the emitter keeps the value itself.
    Callback<void(Ptr<ParticleEmitter> emitter, u32 value)> set_control;
    Callback<u32(Ptr<ParticleEmitter> emitter, u32 control)> get_control;
};
static_assert(sizeof(ParticleDef) == 328);

/// Random start values of particles; the arrays follow.
struct ParticleShapeBlock {
    s32 offset_count;
    Ptr<Vec3> offsets;     // where particles start, from the emitter; null when there are none, as all below
    s32 velocity_count;    // when it is the offset_count, offset and velocity are drawn as a pair
    Ptr<Vec3> velocities;  // multiplied by a random start speed
    s32 colour_count;
    Ptr<Vec4> colours;  // red, green, blue, alpha
    s32 size_count;
    Ptr<Vec2> sizes;  // half width and half height
    s32 rectangle_count;
    Ptr<Vec4> rectangles;  // texture corners: the second one, then the first one
};
static_assert(sizeof(ParticleShapeBlock) == 40);

/// Makes one block with the five arrays of start values that new particles are drawn from; null when there is no
/// memory.
Ptr<ParticleShapeBlock> particle_shape_block_create(u32 offset_count, u32 velocity_count, u32 colour_count,
                                                    u32 size_count, u32 rectangle_count);

/// Takes all influences off the particles.
void particle_params_clear_slots(Ptr<ParticleParams> params);

/// Sets the spin of new particles and returns the block.
Ptr<ParticleParams> particle_params_set_spin(Ptr<ParticleParams> params, f32 value);

/// Sets parameter 1 and returns the block.
Ptr<ParticleParams> particle_params_set_parameter_1(Ptr<ParticleParams> params, f32 value);

/// Sets the range of the random start speed and returns the block.
Ptr<ParticleParams> particle_params_set_speed_range(Ptr<ParticleParams> params, f32 low, f32 high);

/// Sets how much the colours change in a second.
void particle_params_set_colour_rates(Ptr<ParticleParams> params, f32 red, f32 green, f32 blue, f32 alpha);

/// Sets how much the half width and half height change in a second.
void particle_params_set_size_rates(Ptr<ParticleParams> params, f32 a, f32 b);

/// Sets parameter 3 and returns the block.
Ptr<ParticleParams> particle_params_set_parameter_3(Ptr<ParticleParams> params, f32 value);

/// Lets one of the four influences pull the particles. There is no fifth one, also below.
void particle_params_set_acceleration(Ptr<ParticleParams> params, u32 slot, f32 x, f32 y, f32 z);

/// Gives one of the influences a kind from 2 to 7 with its values.
void particle_params_set_slot_values(Ptr<ParticleParams> params, u32 slot, s32 kind, const f32 (&values)[4]);

/// Sets how many particles appear in a second and returns the block.
Ptr<ParticleParams> particle_params_set_emission_rate(Ptr<ParticleParams> params, f32 rate);

/// Sets the switch byte and the value that goes with it and returns the block.
Ptr<ParticleParams> particle_params_set_switch(Ptr<ParticleParams> params, bool on, f32 value);

/// Sets parameter 5 and returns the block.
Ptr<ParticleParams> particle_params_set_parameter_5(Ptr<ParticleParams> params, f32 value);

/// Registers a particle definition, of whose name 31 characters count, with the routine that fills it before its first
/// emitter; null when there is no memory.
Ptr<ParticleDef> particle_def_register(Ptr<char> name, AnyCallback build);

/// Removes the named particle definition; frees the registry with its last one.
void particle_def_unregister(Ptr<char> name);

/// Finds a particle definition by name; null when there is none.
Ptr<ParticleDef> particle_def_find(Ptr<char> name);

/// Called with each new emitter.
void particle_def_set_spawn_handler(Ptr<char> name, AnyCallback handler);

/// Called when an emitter goes.
void particle_def_set_release_handler(Ptr<char> name, AnyCallback handler);

/// Called before the particles of an emitter move.
void particle_def_set_update_handler(Ptr<char> name, AnyCallback handler);

/// Takes the value by which somebody controls an emitter.
void particle_def_set_control_setter(Ptr<char> name, AnyCallback handler);

/// Tells that value.
void particle_def_set_control_getter(Ptr<char> name, AnyCallback handler);

inline constexpr Ptr<Ptr<Ptr<ParticleDef>>> particle_definitions{0x373C9C};  // null where a place is free
inline constexpr Ptr<u32> particle_definition_capacity{0x373CA4};            // grows by 10

}  // namespace title
