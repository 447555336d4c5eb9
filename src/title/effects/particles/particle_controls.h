// Handlers that several particle classes share, to emit once for each trigger.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Control getter shared by several particle classes: returns the first word of the emitter's own block.
inline constexpr Original<u32(Ptr<ParticleEmitter> emitter)> particle_control_get{0x000E7380};

/// Update handler shared by several particle classes: emits for one frame after a trigger, else not.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix)>
    particle_control_fire{0x000E7390};

/// Release handler shared by several particle classes: stops the emitter and frees its own block.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter)> particle_control_release{0x000E8110};

/// Control setter shared by several particle classes: stores a word in the emitter's own block.
inline constexpr Original<void(Ptr<ParticleEmitter> emitter, u32 value)> particle_control_set{0x000E8130};

}  // namespace title
