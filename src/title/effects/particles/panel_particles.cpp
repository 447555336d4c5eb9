// Panels of light that add to what lies behind them.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/particles/panel_particles.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/effects/particles/particle_definition.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/level_files/placed_effects.h"
#include "title/maths/random_numbers.h"
#include "title/scene/mesh_panel.h"
#include "title/system/empty_handler.h"

namespace title {

/// For images without the game's own code, which alone knows the ranges: particles fly in all directions, while each
/// colour channel changes from one random key to the next.
static void build(Ptr<Ptr<ParticleShapeBlock>> shape_slot, Ptr<ParticleParams> params) {
    constexpr u32 way_count = 16;
    constexpr f32 least_speed = 5, greatest_speed = 10, keys_in_second = 1;
    const Ptr<ParticleShapeBlock> shape = particle_shape_block_create(0, way_count, 1, 1, 0);
    *shape_slot = shape;
    if (!shape) {
        return;
    }
    const auto side = [] { return static_cast<f32>(2 * random_f32() - 1); };
    for (Vec3& way : items(shape->velocities, way_count)) {
        way = normalised(Vec3{side(), side(), side()});
    }
    f32 keys[4];
    std::ranges::generate(keys, [] { return static_cast<f32>(random_f32()); });
    const auto change = [&](u32 key) { return (keys[(key + 1) % 4] - keys[key]) * keys_in_second; };
    *shape->colours = {keys[0], keys[1], keys[2], 1};
    *shape->sizes = {1, 1};
    particle_params_clear_slots(params);
    particle_params_set_speed_range(params, least_speed, greatest_speed);
    particle_params_set_colour_rates(params, change(0), change(1), change(2), -1);
}
GUEST_SUBSTITUTE(sub_000E14D0, build);

GUEST_FUNCTION(sub_000E1950, panel_particle_start);
void panel_particle_start(Ptr<ParticleEmitter> emitter, Ptr<MeshPanelNode> panel) {
    panel->material.source_blend = MaterialBlock::in_full;
    panel->material.destination_blend = MaterialBlock::in_full;
    particle_emitter_start(emitter);
}

GUEST_FUNCTION(sub_000E1980, panel_particle_register);
void panel_particle_register() {
    particle_def_register(flicker_class_name, panel_particle_build);
    particle_def_set_spawn_handler(flicker_class_name, panel_particle_start);
    particle_def_set_release_handler(flicker_class_name, particle_emitter_handle_release);
    particle_def_set_update_handler(flicker_class_name, empty_handler);
}

GUEST_FUNCTION(sub_000E19C0, panel_particle_unregister);
void panel_particle_unregister() {
    particle_def_unregister(flicker_class_name);
}

}  // namespace title
