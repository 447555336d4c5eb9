// Two skirts that lead outwards from a ring.
#include "title/effects/rings/darkening_ring.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"

namespace title {

// Draws two skirts that share a fixed inner ring and spread outwards as the phase goes on, while
// the light at the inner ring sinks to nothing. A start begins the phase, the shared update moves
// it on, and the draw derives both width and light from progress alone. The effect thus keeps no
// state of its own beyond the phase.
static void darkening_ring_command(Ptr<DarkeningRing> effect, EffectCommand command, f32 value) {
    constexpr f32 runs_in_second = 3;
    // The caller's value is tripled before the shared start sees it: 2 is passed on as 6.
    phased_effect_command_start(effect, command, value * runs_in_second);
}
GUEST_FUNCTION(sub_0012BBA0, darkening_ring_command);

static Ptr<DarkeningRing> darkening_ring_create(Ptr<char> name) {
    const auto effect = effect_create<DarkeningRing>(name, darkening_ring_node_type);
    if (effect) {
        effect->update = phased_effect_update_run;
        effect->get_state = phased_effect_get_state;
        effect->command = darkening_ring_command;
        effect_material_init(effect->material, nullptr, BlendMode::add, MaterialFlag::usual | MaterialFlag::repeats);
    }
    return effect;
}
GUEST_FUNCTION(sub_0012BC40, darkening_ring_create);

GUEST_FUNCTION(sub_0012BC60, darkening_ring_draw);
void darkening_ring_draw(Ptr<DarkeningRing> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number radius{0x2047D4, 20}, height{0x1FABBC, 0.05}, first_share{0x1FAC3C, 1.5},
        first_height{0x205698, 40}, second_height{0x1FC8B0, 40};
    constexpr int segment_count = 20;
    if (effect_parent_is_hidden(effect) || !effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    render_reset_draw_state();
    render_set_world(matrix);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    // At progress 0.25 the light is 0.75 and the outer radii are 37.5 and 50. Over a whole run
    // they go from 30 to 60 and from 40 to 80.
    const f64 light = 1 - effect->progress;
    const u32 colour = effect_colour(light, light, light, 0);
    const auto add_skirt = [&](int segment, f64 share, f64 outer_height) {
        // The segment count belongs to band_step: together they have to make one full turn, or the
        // ring would stay open or overlap.
        const f64 begin = segment * band_step, end = (segment + 1) * band_step;
        const f64 outer = radius * share * (1 + effect->progress);
        // The inner corners keep radius 20 and a height near the ground, so both skirts meet there
        // without a seam.
        run.add_quad({ring_point(outer, begin, outer_height)}, {ring_point(outer, end, outer_height)},
                     {ring_point(radius, end, height), colour}, {ring_point(radius, begin, height), colour});
    };
    for (int i = 0; i < segment_count; ++i) {
        add_skirt(i, first_share, first_height);
        add_skirt(i, 2, second_height);
    }
}

}  // namespace title
