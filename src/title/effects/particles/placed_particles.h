// Runs five particle emitters at fixed places.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Build routine of the placed particles: fills their random start values and parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    placed_particle_build{0x000E5060};

/// Registers the placed particles with their handlers.
void placed_particle_register();

/// Removes the placed particles.
void placed_particle_unregister();

/// Creates up to five emitters from a table of the image.
inline constexpr Original<void()> placed_particle_create_all{0x000E5370};

/// Stops and destroys the five emitters.
inline constexpr Original<void()> placed_particle_release_all{0x000E5500};

}  // namespace title
