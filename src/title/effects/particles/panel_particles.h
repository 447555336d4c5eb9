// Particles that are drawn as flat panels.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Build routine of the panel particles: fills their random start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    panel_particle_build{0x000E14D0};

/// Spawn handler: sets the panel's blending and starts the emitter.
void panel_particle_start(Ptr<ParticleEmitter> emitter, Ptr<MeshPanelNode> panel);

/// Registers the panel particles with their handlers.
void panel_particle_register();

/// Removes the panel particles.
void panel_particle_unregister();

}  // namespace title
