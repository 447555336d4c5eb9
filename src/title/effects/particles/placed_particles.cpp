// Emitters at fixed places of a level.
#include "title/effects/particles/placed_particles.h"

#include "guest/substitute.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_definition.h"

namespace title {

static constexpr Text placed_particle_name{0x201BA8, "spark"};

/// For images without the game's own code, which alone knows the kind's start values: they burst as others do.
static void build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    particle_burst_build(shape_slot, params);
}
GUEST_SUBSTITUTE(sub_000E5060, build);

GUEST_FUNCTION(sub_000E5300, placed_particle_register);
void placed_particle_register() {
    particle_def_register(placed_particle_name, placed_particle_build);
    particle_def_set_spawn_handler(placed_particle_name, particle_burst_start_emitter);
    particle_def_set_release_handler(placed_particle_name, particle_control_release);
    particle_def_set_update_handler(placed_particle_name, particle_control_fire);
    particle_def_set_control_setter(placed_particle_name, particle_control_set);
    particle_def_set_control_getter(placed_particle_name, particle_control_get);
}

GUEST_FUNCTION(sub_000E5360, placed_particle_unregister);
void placed_particle_unregister() {
    particle_def_unregister(placed_particle_name);
}

}  // namespace title
