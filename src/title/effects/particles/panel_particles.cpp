// Panels of light that add to what lies behind them.
#include "title/effects/particles/panel_particles.h"

#include "guest/substitute.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/spread_particles.h"
#include "title/scene/mesh_panel.h"

namespace title {

static constexpr Ptr<char> flicker_class_name{0x1FC05C};

/// For images without the game's own code, which alone knows the kind's start values.
static void build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    spread_particle_build(shape_slot, params);
}
GUEST_SUBSTITUTE(sub_000E14D0, build);

GUEST_FUNCTION(sub_000E1950, panel_particle_start);
void panel_particle_start(Ptr<ParticleEmitter> emitter, Ptr<MeshPanelNode> panel) {
    constexpr u32 one = 1;
    panel->material.source_blend = one;
    panel->material.destination_blend = one;
    particle_emitter_start(emitter);
}

GUEST_FUNCTION(sub_000E1980, panel_particle_register);
void panel_particle_register() {
    particle_def_register(flicker_class_name, panel_particle_build);
    particle_def_set_spawn_handler(flicker_class_name, panel_particle_start);
    particle_def_set_release_handler(flicker_class_name, particle_emitter_handle_release);
}

GUEST_FUNCTION(sub_000E19C0, panel_particle_unregister);
void panel_particle_unregister() {
    particle_def_unregister(flicker_class_name);
}

}  // namespace title
