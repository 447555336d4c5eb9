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
    f32 running_time;  // in an emitter's copy: since its start
    u8 unknown_4[4];
    f32 spin;         // of new particles
    f32 least_speed;  // at which particles start
    f32 speed_range;  // greatest minus least speed
    /// Bits 0 to 3: the colour rate of red, green, blue, alpha is above 0; bit 4: some colour rate is not 0; bit 5:
    /// some size rate is not 0.
    u32 flags;
    f32 colour_rates[4];  // red, green, blue, alpha, for each second
    f32 size_rates[2];    // half width and half height, for each second
    u8 unknown_48[4];
    ParticleBehaviour behaviours[4];
    f32 emission_rate;  // particles in a second
    u8 unknown_248[12];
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
    Callback<u32(Ptr<ParticleEmitter> emitter)> get_control;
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

inline constexpr Ptr<Ptr<Ptr<ParticleDef>>> particle_definitions{0x373C9C};  // null where a place is free
inline constexpr Ptr<u32> particle_definition_capacity{0x373CA4};            // grows by 10

/// Allocates one block with the five arrays of start values that new particles are drawn from.
inline constexpr Original<Ptr<ParticleShapeBlock>(u32 offset_count, u32 velocity_count, u32 colour_count,
                                                  u32 size_count, u32 rectangle_count)>
    particle_shape_block_create{0x0017D4E0};

/// Empties the four behaviour slots.
inline constexpr Original<void(Ptr<ParticleParams> params)> particle_params_clear_slots{0x0017D590};

/// Sets parameter word 2 (spin), which every new particle copies, and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 value)> particle_params_set_parameter_2{
    0x0017D5B0};

/// Sets parameter word 1 and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 value)> particle_params_set_parameter_1{
    0x0017D5C0};

/// Sets the range of the random start speed and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 low, f32 high)>
    particle_params_set_speed_range{0x0017D5D0};

/// Sets the four values at +24 to +36 and recomputes flag bits 0 to 4.
inline constexpr Original<void(Ptr<ParticleParams> params, f32 red, f32 green, f32 blue, f32 alpha)>
    particle_params_set_colour_rates{0x0017D5F0};

/// Sets the pair size_rates and recomputes flag bit 5.
inline constexpr Original<void(Ptr<ParticleParams> params, f32 a, f32 b)> particle_params_set_size_rates{0x0017D680};

/// Sets parameter word 3 and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 value)> particle_params_set_parameter_3{
    0x0017D6D0};

/// Gives a behaviour slot kind 1 and its vector.
inline constexpr Original<void(Ptr<ParticleParams> params, u32 slot, f32 x, f32 y, f32 z)> particle_params_set_slot_1{
    0x0017D6E0};

/// Gives a behaviour slot kind 2 and its four values.
inline constexpr Original<void(Ptr<ParticleParams> params, u32 slot, f32 a, f32 b, f32 c, f32 d)>
    particle_params_set_slot_2{0x0017D720};

/// Gives a behaviour slot kind 3 and its four values.
inline constexpr Original<void(Ptr<ParticleParams> params, u32 slot, f32 a, f32 b, f32 c, f32 d)>
    particle_params_set_slot_3{0x0017D770};

/// Gives a behaviour slot kind 4 and its four values and clears its marker.
inline constexpr Original<void(Ptr<ParticleParams> params, u32 slot, f32 a, f32 b, f32 c, f32 d)>
    particle_params_set_slot_4{0x0017D7C0};

/// Gives a behaviour slot kind 5 and its four values and clears its marker.
inline constexpr Original<void(Ptr<ParticleParams> params, u32 slot, f32 a, f32 b, f32 c, f32 d)>
    particle_params_set_slot_5{0x0017D810};

/// Gives a behaviour slot kind 6 and its four values and clears its marker.
inline constexpr Original<void(Ptr<ParticleParams> params, u32 slot, f32 a, f32 b, f32 c, f32 d)>
    particle_params_set_slot_6{0x0017D860};

/// Gives a behaviour slot kind 7 and its four values and clears its marker.
inline constexpr Original<void(Ptr<ParticleParams> params, u32 slot, f32 a, f32 b, f32 c, f32 d)>
    particle_params_set_slot_7{0x0017D8B0};

/// Sets parameter word 4 (emission_rate), the number of particles emitted per second, and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 rate)> particle_params_set_emission_rate{
    0x0017D900};

/// Sets the switch byte and the value that goes with it and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, bool on, f32 value)>
    particle_params_set_switch{0x0017D920};

/// Sets parameter word 5 and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 value)> particle_params_set_parameter_5{
    0x0017D940};

/// Registers a particle definition by name with the routine that fills it before its first emitter.
inline constexpr Original<Ptr<ParticleDef>(Ptr<char> name, AnyCallback build)> particle_def_register{0x0017D960};

/// Removes the named particle definition; frees the registry with its last one.
inline constexpr Original<void(Ptr<char> name)> particle_def_unregister{0x0017DA90};

/// Finds a particle definition by name; 0 when there is none.
inline constexpr Original<Ptr<ParticleDef>(Ptr<char> name)> particle_def_find{0x0017DB90};

/// Sets channel 0 of a definition: called with each new emitter.
inline constexpr Original<void(Ptr<char> name, AnyCallback handler)> particle_def_set_spawn_handler{0x0017DC20};

/// Sets channel 1 of a definition: called when an emitter is released.
inline constexpr Original<void(Ptr<char> name, AnyCallback handler)> particle_def_set_release_handler{0x0017DC40};

/// Sets channel 2 of a definition: called before each update of an emitter.
inline constexpr Original<void(Ptr<char> name, AnyCallback handler)> particle_def_set_update_handler{0x0017DC60};

/// Sets channel 3 of a definition: receives an emitter's control value.
inline constexpr Original<void(Ptr<char> name, AnyCallback handler)> particle_def_set_control_setter{0x0017DC80};

/// Sets channel 4 of a definition: called to read an emitter's control value.
inline constexpr Original<void(Ptr<char> name, AnyCallback handler)> particle_def_set_control_getter{0x0017DCA0};

}  // namespace title
