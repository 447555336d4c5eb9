// Only the game knows how these particles move.
#include "title/effects/particles/spread_particles.h"

#include "title/effects/particles/particle_controls.h"
#include "title/effects/particles/particle_definition.h"

namespace title {

GUEST_FUNCTION(sub_0013F4E0, spread_particles_create)
void spread_particles_create() {
    particle_def_register(spread_particle_name, spread_particle_build);
    particle_def_set_spawn_handler(spread_particle_name, spread_particle_start);
    particle_def_set_release_handler(spread_particle_name, particle_control_release);
    particle_def_set_update_handler(spread_particle_name, spread_particle_update);
    particle_def_set_control_setter(spread_particle_name, particle_control_set);
    particle_def_set_control_getter(spread_particle_name, particle_control_get);
}

GUEST_FUNCTION(sub_0013F540, spread_particles_release)
void spread_particles_release() {
    particle_def_unregister(spread_particle_name);
}

}  // namespace title
