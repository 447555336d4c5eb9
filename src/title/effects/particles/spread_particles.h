// A class of particles that spread out from a point.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> spread_particle_name{0x20D2D0};  // of the kind of particles

/// Build routine: fills the spread particle class's parameters with random spreads.
inline constexpr Original<void(Ptr<u32> owner_word, Ptr<ParticleParams> params)> spread_particle_build{0x0013F1A0};

/// Starts a spawned emitter and gives it its own control block.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<ElementArrayNode> owner)> spread_particle_start{
    0x0013F3A0};

/// Drives one particle by its distance from the emitter's point, with random parts.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<Particle> particle)> spread_particle_update{
    0x0013F3F0};

/// Registers the spread particle class with its build routine and five channels.
inline constexpr Original<void()> spread_particles_create{0x0013F4E0};

/// Removes the spread particle class.
inline constexpr Original<void()> spread_particles_release{0x0013F540};

}  // namespace title
