// Plays a burst of particles where a bolt hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Build routine of the burst particles: fills 50 random start values and the parameters.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)> bolt_burst_build{
    0x000E70E0};

/// First user: registers the burst particles and creates their five stopped emitters.
inline constexpr Original<void()> bolt_burst_init{0x000E73E0};

/// Last user: destroys the five emitters and removes the burst particles.
inline constexpr Original<void()> bolt_burst_shutdown{0x000E75E0};

/// Starts the least recently used burst emitter where a bolt has hit.
inline constexpr Original<void(const Vec3& position)> bolt_burst_start{0x000E7630};

}  // namespace title
