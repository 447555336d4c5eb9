// Handlers that several particle classes share, to emit once for each trigger.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// What an emitter that waits for a trigger keeps for itself.
struct ParticleTrigger {
    u32 value;    // for whoever controls the emitter
    f32 trigger;  // not 0: emits in its next frame
};
static_assert(sizeof(ParticleTrigger) == 8);

/// Control getter shared by several particle classes: returns the first word of the emitter's own block.
u32 particle_control_get(Ptr<ParticleEmitter> emitter);

/// Update handler shared by several particle classes: emits for one frame after a trigger, else not.
void particle_control_fire(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix);

/// Release handler shared by several particle classes: stops the emitter and frees its own block.
void particle_control_release(Ptr<ParticleEmitter> emitter);

/// Control setter shared by several particle classes: stores a word in the emitter's own block.
void particle_control_set(Ptr<ParticleEmitter> emitter, u32 value);

}  // namespace title
