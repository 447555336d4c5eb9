// Panels whose sprites are the particles of an emitter.
#include "title/effects/particles/particle_panel.h"

#include <cstring>

#include "title/drawing/sprite_batch.h"
#include "title/effects/element_array_node.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"

namespace title {

// Builds sprite panels whose sprite array doubles as an emitter's particle array, and takes the
// two down together. The descriptor sets the stride to the size of a particle, so
// mesh_panel_create lays out elements that the emitter can use in place. The spawned emitter
// becomes the panel's handler, and particle_panel_emitter finds it there again for callers and for
// particle_panel_destroy.
Ptr<MeshPanelNode> particle_panel_create(Ptr<char> name, Ptr<char> kind, Ptr<char> texture, u32 particle_count,
                                         bool adds) {
    const GuestLocal<ParticleNodeDesc> definition;
    std::strncpy(definition->name, texture.get(), sizeof(definition->name) - 1);
    // With adds, both blend factors are full, so the result is source plus background; otherwise
    // an alpha of 0.25 gives a quarter of the source and three quarters of the background.
    definition->material = {
        .colours = MaterialBlock::texture_by_colour,
        .alphas = MaterialBlock::texture_by_colour,
        .clamping = {MaterialBlock::clamped, MaterialBlock::clamped, MaterialBlock::clamped, MaterialBlock::clamped},
        .source_blend = adds ? MaterialBlock::in_full : MaterialBlock::by_alpha,
        .destination_blend = adds ? MaterialBlock::in_full : MaterialBlock::by_rest_of_alpha};
    definition->sprite_count = particle_count;
    definition->stride = sizeof(Particle);
    definition->draw_flags = SpriteFlag::turned | SpriteFlag::in_world;
    const Ptr<MeshPanelNode> panel = mesh_panel_create(name, definition);
    if (panel) {
        element_array_node_set_handler(
            panel.as<ElementArrayNode>(),
            particle_emitter_spawn(kind, particle_count, panel, panel->sprites.as<Particle>()));
    }
    return panel;
}

void particle_panel_destroy(Ptr<MeshPanelNode> panel) {
    // The emitter goes first, since it works on the panel's sprites and is reached only through
    // the panel.
    if (const Ptr<ParticleEmitter> emitter = particle_panel_emitter(panel)) {
        typed_object_destroy(emitter);
    }
    if (panel) {
        scene_frame_destroy(panel);
    }
}

Ptr<ParticleEmitter> particle_panel_emitter(Ptr<MeshPanelNode> panel) {
    return panel ? panel->handler.as<ParticleEmitter>() : nullptr;
}

}  // namespace title
