// Throws a short burst of coloured particles at any place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Build routine of the burst particles: fills random start values and parameters before the first emitter.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    particle_burst_build{0x000EEC70};

/// Spawn handler shared by several particle classes: starts an emitter that waits for its trigger.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node)> particle_burst_start_emitter{
    0x000EEF10};

/// Makes the particle class and the five emitters on first use and counts the use.
inline constexpr Original<void()> particle_burst_init{0x000EEF50};

/// Drops a use and destroys emitters and particle class with the last one.
inline constexpr Original<void()> particle_burst_shutdown{0x000EF140};

/// Asks for a burst of particles at a place, coloured between two colours, in the slot that was used longest ago.
inline constexpr Original<void(const Vec3& position, const Vec4& start_colour, const Vec4& end_colour)>
    particle_burst_request{0x000EF190};

/// Places each requested burst under the room of the view, colours its particles and fires it.
inline constexpr Original<void()> particle_burst_update{0x000EF270};

}  // namespace title
