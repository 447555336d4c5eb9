// A class of particles that spread out from a point.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

void spread_particles_create();
void spread_particles_release();

// Handlers of the kind of particles

/// Gives the emitter a record of its own, and starts it.
void spread_particle_start(Ptr<ParticleEmitter> emitter, Ptr<ElementArrayNode> owner);

/// Fills the kind's parameters with random spreads.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape, Ptr<ParticleParams> params)> spread_particle_build{
    0x0013F1A0};

/// Lets the emitter emit by how far it has moved.
void spread_particle_update(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> owner, const Mat4& world);
inline constexpr Unhooked<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> owner, const Mat4& world)>
    spread_particle_update_unhooked{0x0013F3F0};

inline constexpr Text spread_particle_name{0x20D2D0, "spread"};  // of the kind of particles

}  // namespace title
