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

/// For several classes of particles: the value by which an emitter is controlled.
u32 particle_control_get(Ptr<ParticleEmitter> emitter);

/// The same for each frame: emits in the one after a trigger.
void particle_control_fire(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4* matrix);

/// The same for the end of an emitter.
void particle_control_release(Ptr<ParticleEmitter> emitter);

/// The same for setting it.
void particle_control_set(Ptr<ParticleEmitter> emitter, u32 value);

}  // namespace title
