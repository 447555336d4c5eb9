// Runs particle emitters: spawning, starting, stopping and moving their particles each frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Spawn handler of the definition-file types: starts the emitter.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter)> particle_emitter_handle_spawn{0x00179350};

/// Release handler of the definition-file types: stops the emitter.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter)> particle_emitter_handle_release{0x00179360};

/// Gives one particle random start values from the shape block and the parameters.
inline constexpr Original<void(Ptr<Particle> particle, Ptr<ParticleShapeBlock> shape, Ptr<ParticleParams> params)>
    particle_emitter_start_particle{0x0017DCC0};

/// Moves, colours, sizes and ages the particles of an emitter by one time step.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, f32 time_step)> particle_emitter_simulate{0x0017DDF0};

/// Creates an emitter of a named definition, with the caller's particle array or its own; 0 for a count of 0 or an
/// unknown name.
inline constexpr Original<Ptr<ParticleEmitter>(Ptr<char> name, u32 count, Ptr<void> owner, Ptr<Particle> particles)>
    particle_emitter_spawn{0x0017E810};

/// Type handler: runs the release handler, frees the emitter's own particles and drops its use of the definition.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter)> particle_emitter_release{0x0017E920};

/// Starts emitting and sets both timers of the emitter to 0.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter)> particle_emitter_start{0x0017E980};

/// Stops emitting; the living particles run out.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter)> particle_emitter_stop{0x0017E9A0};

/// Type handler: per-frame step that runs the update handler, moves the particles and emits new ones.
inline constexpr Original<bool(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix)>
    particle_emitter_update{0x0017E9B0};

/// Sets the emitter's control value through channel 3, or in the emitter itself when that is empty.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, u32 value)> particle_emitter_set_control{0x0017ED50};

/// Calls channel 4 with the emitter's control value and returns its answer; without a handler it returns the value
/// itself.
inline constexpr Original<u32(Ptr<ParticleEmitter> emitter)> particle_emitter_get_control{0x0017ED80};

/// Registers the typed-object type of particle emitters and empties the definition registry on the first call; counts
/// every call.
inline constexpr Original<void()> particle_emitter_register{0x0017EDA0};

/// Drops one use and with the last one frees the definition registry and the emitter type.
inline constexpr Original<void()> particle_emitter_unregister{0x0017EE00};

}  // namespace title
