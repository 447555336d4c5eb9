// The faster a thing moves, the thicker its trail. In which numbers, only the game knows; other titles get those of the
// spreading particles.
#include "title/effects/particles/trail_particles.h"

#include "guest/substitute.h"
#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/spread_particles.h"
#include "title/scene/scene_frame.h"

namespace title {

// Offers a second kind of particles that borrows the behaviour of the spreading ones under its own
// name. The substitutes for its build and update routines pass their arguments straight on, so a
// change to the spreading particles' numbers changes these trails as well. Each emitter still has
// its own control record and thus measures its own way.
static void build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    spread_particle_build(shape_slot, params);
}
GUEST_SUBSTITUTE(sub_000E7F10, build);

static void update(Ptr<ParticleEmitter> emitter, Ptr<SceneFrame> node, const Mat4& world) {
    spread_particle_update_unhooked(emitter, node, world);
}
GUEST_SUBSTITUTE(sub_000E8150, update);

GUEST_FUNCTION(sub_000E8200, trail_particle_register);
void trail_particle_register() {
    particle_def_register(trail_particle_name, trail_particle_build);
    // This start handler belongs with the update above: it allocates the SpreadControl in which
    // the update keeps the last place. Another handler would leave the update without the record
    // it expects.
    particle_def_set_spawn_handler(trail_particle_name, spread_particle_start);
    particle_def_set_release_handler(trail_particle_name, particle_control_release);
    particle_def_set_update_handler(trail_particle_name, trail_particle_update);
    particle_def_set_control_setter(trail_particle_name, particle_control_set);
    particle_def_set_control_getter(trail_particle_name, particle_control_get);
}

GUEST_FUNCTION(sub_000E8260, trail_particle_unregister);
void trail_particle_unregister() {
    particle_def_unregister(trail_particle_name);
}

}  // namespace title
