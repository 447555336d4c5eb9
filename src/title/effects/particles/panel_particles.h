// Particles that are drawn as flat panels.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Build routine of the panel particles: fills their random start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    panel_particle_build{0x000E14D0};

/// Spawn handler: sets the panel's blending and starts the emitter.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<MeshPanelNode> panel)> panel_particle_start{
    0x000E1950};

/// Registers the panel particles with their handlers.
inline constexpr Original<void()> panel_particle_register{0x000E1980};

/// Removes the panel particles.
inline constexpr Original<void()> panel_particle_unregister{0x000E19C0};

}  // namespace title
