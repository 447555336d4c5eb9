// The particles that trail behind moving things.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Build routine of the trail particles.
inline constexpr Original<void(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params)>
    trail_particle_build{0x000E7F10};

/// Update handler: sets how much is emitted from the way the node has moved.
void trail_particle_update(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4& world);
inline constexpr Unhooked<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4& world)>
    trail_particle_update_unhooked{0x000E8150};

/// Registers the trail particles with their handlers.
void trail_particle_register();

/// Removes the trail particles.
void trail_particle_unregister();

inline constexpr Text trail_particle_name{0x204AD4, "trail"};  // of the kind of particles

}  // namespace title
