// Registers kinds of particle effects by name and holds the settings from which their emitters start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Allocates one block with the five arrays of start values that new particles are drawn from.
inline constexpr Original<Ptr<ParticleShapeBlock>(u32 offset_count, u32 velocity_count, u32 colour_count,
                                                  u32 life_count, u32 rectangle_count)>
    particle_shape_block_create{0x0017D4E0};

/// Empties the four behaviour slots.
inline constexpr Original<void(Ptr<ParticleParams> params)> particle_params_clear_slots{0x0017D590};

/// Sets parameter word 2 (+8), which every new particle copies, and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 value)> particle_params_set_parameter_2{
    0x0017D5B0};

/// Sets parameter word 1 (+4) and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 value)> particle_params_set_parameter_1{
    0x0017D5C0};

/// Sets the range of the random start speed and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 low, f32 high)>
    particle_params_set_speed_range{0x0017D5D0};

/// Sets the four values at +24 to +36 and recomputes flag bits 0 to 4.
inline constexpr Original<void(Ptr<ParticleParams> params, f32 red, f32 green, f32 blue, f32 alpha)>
    particle_params_set_colour_rates{0x0017D5F0};

/// Sets the pair of values at +40 and +44 and recomputes flag bit 5.
inline constexpr Original<void(Ptr<ParticleParams> params, f32 a, f32 b)> particle_params_set_size_rates{0x0017D680};

/// Sets parameter word 3 (+48) and returns the block.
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

/// Sets parameter word 4 (+244), the number of particles emitted per second, and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, f32 rate)> particle_params_set_emission_rate{
    0x0017D900};

/// Sets the switch byte (+248) and the value that goes with it and returns the block.
inline constexpr Original<Ptr<ParticleParams>(Ptr<ParticleParams> params, bool on, f32 value)>
    particle_params_set_switch{0x0017D920};

/// Sets parameter word 5 (+256) and returns the block.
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
