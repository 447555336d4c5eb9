// The burst from which the beams of a duel leave.
#include "title/effects/rays/pulsing_wedges.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/rays/stroke_burst.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/spells/beam_effects.h"
#include "title/system/heap.h"

namespace title {

// Draws wedges that leave one centre and pulse in length, scaled by the fade of the whole effect,
// along with a reddish light. The create routine hangs the callbacks on the effect, launch lays it
// out, and start and stop commands drive its phase. Update advances the fade and moves the wedges,
// and draw turns their stored phases into lengths, so drawing changes no wedge. Lengths and
// colours come from burst_lengths and burst_colour, which the stroke burst uses too, so a change
// there shows in both.
static std::span<PulsingRay> wedges_of(PulsingWedges& effect) {
    return items(effect.wedges, effect.wedge_count);
}

static void pulsing_wedges_launch(Ptr<PulsingWedges> effect, const Mat4* /*offset*/, u32 /*use_strength*/,
                                  AnyCallback /*hit_routine*/, u32 /*hit_argument*/, f32 /*speed*/) {
    beam_effect_lay_out(effect);
}
GUEST_FUNCTION(sub_001021F0, pulsing_wedges_launch);

static void pulsing_wedges_command(Ptr<PulsingWedges> effect, EffectCommand command, f32 value) {
    constexpr Number stop_rate{0x1FAE78, 15};  // of that of the start
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
        effect_light_begin(effect->light);
    } else if (command >= EffectCommand::hold && command <= EffectCommand::stop &&
               effect->state == EffectState::running) {
        // Works from the rate left by the start and ignores the value of the command: a start at
        // rate 2 stops at 30. As the state must still be running, a second stop cannot multiply
        // the rate again.
        phase_begin(*effect, EffectState::stopping, effect->rate * stop_rate);
    }
}
GUEST_FUNCTION(sub_00102220, pulsing_wedges_command);

static void pulsing_wedges_update(Ptr<PulsingWedges> effect) {
    effect_light_follow(effect->light, effect);
    if (phase_fade(*effect)) {
        // The light stays on the rooms during the fade and is taken off only when phase_fade
        // reports the end.
        effect_light_detach_from_rooms(effect->light);
        effect->state = EffectState::idle;
    }
    // Tested again after the fade, because the lines above may just have made the effect idle; its
    // wedges then stand still from this frame on.
    if (effect->state != EffectState::idle) {
        pulsing_rays_move(wedges_of(*effect));
    }
}
GUEST_FUNCTION(sub_001022D0, pulsing_wedges_update);

static Ptr<PulsingWedges> pulsing_wedges_create(Ptr<char> name) {
    const auto effect = effect_create<PulsingWedges>(name, pulsing_wedges_node_type);
    if (effect) {
        effect->update = pulsing_wedges_update;
        effect->get_state = phased_effect_get_state;
        effect->command = pulsing_wedges_command;
        effect->launch = pulsing_wedges_launch;
        effect_material_init(effect->material, nullptr, BlendMode::add);
        // Must come before wedges_of, which builds its span from both the pointer and the count
        // set here.
        effect->wedge_count = effect_records_create(effect->wedges, 40);
        pulsing_rays_create(wedges_of(*effect), {burst_lengths(0), burst_lengths(1), burst_lengths(2)});
        effect->light = effect_light_create_for(effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_001026C0, pulsing_wedges_create);

GUEST_FUNCTION(sub_001026E0, pulsing_wedges_destroy);
void pulsing_wedges_destroy(Ptr<PulsingWedges> effect) {
    // The owned parts go first, since their pointers are read from the effect that the last call
    // destroys.
    effect_light_destroy_of(effect, effect->light);
    heap_free(effect->wedges);
    material_effect_destroy(effect);
}

GUEST_FUNCTION(sub_00102730, pulsing_wedges_draw);
void pulsing_wedges_draw(Ptr<PulsingWedges> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const f64 strength = phase_strength(*effect);
    // Set before the test for an effect that is off, so the light receives the current strength
    // even in a frame without wedges.
    effect_light_set(effect->light, {1, 0.3f, 0.3f, 0}, strength * effect_light_reach);
    if (effect_object_is_off(effect)) {
        return;
    }
    render_reset_draw_state();
    const Vec3 centre = CameraSpace::of(matrix.translation());
    // These three objects hold drawing state for as long as they live. They end in reverse order,
    // so the run of triangles closes before the material and the camera space are given up.
    const CameraSpace space;
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (std::size_t i = 0; const PulsingRay& wedge : wedges_of(*effect)) {
        // Maps the phase to a smooth swing between 0 and 1: phase 0 gives 0, 0.25 gives 0.5, 0.5
        // gives 1, and 1 is back at 0.
        const f64 pulse = (1 - math_cosine(wedge.phase * effect_full_turn)) / 2;
        screen_ray_draw(run, centre, wedge.angle, wedge.half_width, pulse * wedge.length * strength,
                        burst_colour(ray_group(i++)));
    }
}

}  // namespace title
