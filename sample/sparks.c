// Sparks, as archive/effects/sparks.txt describes them.
#include "sparks.h"

#include "checks.h"

// Builds a particle effect from a parsed text description, hangs its panel on the lantern's frame
// and draws it there. Creation must come first, since drawing and destroying use the two pointers
// it fills.
static ParticleEmitterRecord* sparks;
static MeshPanelNode* panel;

static void keep(ParticleEmitterRecord* described) {
    sparks = described;
}

void sparks_create(SceneFrame* lantern) {
    particle_emitter_register();
    mesh_panel_register_type();
    particle_type_add_grammar(grammar_section_add(0, "effect", grammar_pass_parent, 0));
    // Set before parsing, because the record reaches this file through the callback; if it runs
    // more than once, the last record stays.
    emitter_record_created = keep;
    grammar_parse_file("effects\\sparks.txt", 0);
    CHECK(sparks != 0);
    particle_emitter_record_create_panel(sparks, &panel);
    particle_emitter_record_build(sparks);
    scene_frame_attach(lantern, &panel->frame, 0);
    const Mat4 here = {{{1}, {0, 1}, {0, 0, 1}, {0, 0, 0, 1}}};
    scene_frame_set_local_matrix(&panel->frame, &here);
}

void sparks_destroy(void) {
    particle_emitter_record_release(sparks);
    scene_frame_destroy(&panel->frame);
}

void sparks_draw(void) {
    Mat4 place;
    scene_frame_copy_world_matrix(&panel->frame, &place);
    mesh_panel_draw(panel, &place, 1);
}
