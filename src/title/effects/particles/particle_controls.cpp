// Emitters that keep a record of their own, whose first word is what others control.
#include "title/effects/particles/particle_controls.h"

#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/scene/scene_frame.h"
#include "title/system/heap.h"

namespace title {

// Gives an emitter a small heap record whose address lies in its control field. Others read and
// write the first word through the getter and setter, while the trigger word makes
// particle_control_fire emit. An address of 0 means no record: reading gives 0 and setting does
// nothing.
GUEST_FUNCTION(sub_000E7380, particle_control_get);
u32 particle_control_get(Ptr<ParticleEmitter> emitter) {
    return emitter->control ? *Ptr<u32>{emitter->control} : 0;
}

GUEST_FUNCTION(sub_000E7390, particle_control_fire);
void particle_control_fire(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame>, const Mat4*) {
    constexpr f32 all_at_once = 100000;
    const Ptr<ParticleTrigger> control{emitter->control};
    const bool fires = control && control->trigger != 0;
    // The rate is written on every call, so the high one lasts only until the next call puts it
    // back to 0.
    particle_params_set_emission_rate(Ptr<ParticleParams>::of(emitter->params), fires ? all_at_once : 0);
    if (fires) {
        control->trigger = 0;
    }
}

GUEST_FUNCTION(sub_000E8110, particle_control_release);
void particle_control_release(Ptr<ParticleEmitter> emitter) {
    particle_emitter_stop(emitter);
    heap_free(Ptr<void>{emitter->control});
    // Marks the record as gone, so that the other handlers do not touch freed memory.
    emitter->control = 0;
}

GUEST_FUNCTION(sub_000E8130, particle_control_set);
void particle_control_set(Ptr<ParticleEmitter> emitter, u32 value) {
    if (emitter->control) {
        *Ptr<u32>{emitter->control} = value;
    }
}

}  // namespace title
