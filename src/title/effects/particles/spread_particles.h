// A class of particles that spread out from a point.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> spread_particle_name{0x20D2D0};  // of the kind of particles

void spread_particles_create();
void spread_particles_release();

// Handlers of the kind of particles

/// Fills the kind's parameters with random spreads.
inline constexpr Original<void(Ptr<u32> owner_word, Ptr<ParticleParams> params)> spread_particle_build{0x0013F1A0};

/// Starts a spawned emitter and gives it its own control block.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<ElementArrayNode> owner)> spread_particle_start{
    0x0013F3A0};

/// Drives one particle by its distance from the emitter's point, with random parts.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<Particle> particle)> spread_particle_update{
    0x0013F3F0};

}  // namespace title
