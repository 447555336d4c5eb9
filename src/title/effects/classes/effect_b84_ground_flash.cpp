// A square on the ground, from whose edges strips of light lean outwards.
#include "title/effects/classes/effect_b84_ground_flash.h"

#include <algorithm>
#include <iterator>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/classes/effect_b76_bolts_to_green_rings.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/system/shared_values.h"

namespace title {

// Each strip stands between two places on an edge of the square, which measures 2, and is as high as its phase says.
static constexpr int strip_count = 80;
// These tables are shared by all effects of the class and filled by effect_b84_prepare, which has
// to run before the first drawing. An effect adds only its own phases, so every one shows the same
// strips in a different movement.
static constexpr Ptr<u32> strip_phases{0x354930};  // index of each strip's phase
static constexpr Ptr<Vec3> first_tops{0x354A70}, first_feet{0x354E30};
static constexpr Ptr<Vec3> second_tops{0x3555B8}, second_feet{0x3551F8};

/// A place on one of the four edges, from 0 to 1 along it.
static Vec3 place_on_edge(int edge, f64 along) {
    // Turns 0 to 1 into -1 to 1. The edges run round the square, each beginning where the one
    // before it ends: edge 0 at 0.25 gives side -0.5 and the place -1, 0, -0.5.
    const f32 side = along * 2 - 1;
    const Vec3 places[] = {{-1, 0, side}, {side, 0, 1}, {1, 0, -side}, {-side, 0, -1}};
    return places[edge];
}

static Vec3 top_above(const Vec3& foot) {
    constexpr Ptr<const f32> lean = shared_number_205494, height_spread = shared_number_1FABB8,
                             least_height = shared_number_1FABD0;
    // Scaling x and z by the same factor moves the top straight away from the centre when the
    // factor is above 1. The random part of the height comes on top of the least height.
    return {foot.x * *lean, random_f32() * *height_spread + *least_height, foot.z * *lean};
}

void effect_b84_prepare() {
    for (int i = 0; i < strip_count; ++i) {
        // Twenty strips fall to each edge: 0 to 19 to edge 0, 20 to 39 to edge 1 and so on.
        const int edge = i / (strip_count / 4);
        // The end lies at most half an edge from the beginning, on either side, and is kept on the
        // edge: 0.9 with a random 0.8 would give 1.2 and becomes 1.
        const f64 begin = random_f32(), end = std::clamp(begin + random_f32() - 0.5, 0.0, 1.0);
        first_feet[i] = place_on_edge(edge, begin);
        second_feet[i] = place_on_edge(edge, end);
        first_tops[i] = top_above(first_feet[i]);
        second_tops[i] = top_above(second_feet[i]);
        // The remainder keeps the index within the phases of an effect; the temporary effect
        // serves only to count them. Strips with the same index rise and sink together.
        strip_phases[i] = random_u32() % std::size(EffectB84{}.phases);
    }
}

static void effect_b84_command(Ptr<EffectB84> effect, EffectCommand command, f32 value) {
    // The shared handler sees every command first; a start then also renews the light's hold on
    // the rooms.
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommands::start) {
        effect_light_attach_to_rooms(effect->light, false);  // there may be others by now
        effect_light_attach_to_rooms(effect->light, true);
        effect_light_apply(effect->light);
        effect->light_is_attached = true;
    }
}
GUEST_FUNCTION(sub_00135B60, effect_b84_command)

static void effect_b84_update(Ptr<EffectB84> effect) {
    constexpr Ptr<const f32> stop_rate = shared_number_204898;  // of that of the start
    // Once the start phase is complete the effect stops by itself, without a command. The state is
    // tested first, so a phase advances only in its own state, and the new stopping phase takes
    // its first step in the next update.
    if (effect->state == EffectStates::running && phase_advance(*effect)) {
        phase_begin(*effect, EffectStates::stopping, effect->rate * *stop_rate);
    } else if (effect->state == EffectStates::stopping && phase_advance(*effect)) {
        effect->progress = 0;
        effect->state = EffectStates::idle;
        // Undoes what the start command did, so an idle effect no longer lights the rooms.
        effect_light_attach_to_rooms(effect->light, false);
        effect->light_is_attached = false;
    }
}
GUEST_FUNCTION(sub_00135C10, effect_b84_update)

static Ptr<EffectB84> effect_b84_create(Ptr<char> name) {
    const auto effect = effect_create<EffectB84>(name, effect_b84_node_type);
    if (effect) {
        effect->update = effect_b84_update;
        effect->get_state = phased_effect_get_state;
        effect->command = effect_b84_command;
        effect_material_init(effect->material, nullptr, BlendModes::add,
                             MaterialFlags::usual | MaterialFlags::one_sided);
        for (std::size_t i = 0; i < std::size(effect->phases); ++i) {
            effect->phases[i] = random_f32();
            // Gives each phase a speed between half a cycle and a whole one per second, so that
            // the strips drift apart.
            effect->phase_speeds[i] = (random_f32() + 1) / 2;
        }
        effect->light = effect_light_create_for(effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_00135E60, effect_b84_create)

GUEST_FUNCTION(sub_00135E80, effect_b84_destroy)
void effect_b84_destroy(Ptr<EffectB84> effect) {
    // The light has to go while the effect can still be read, hence before
    // material_effect_destroy.
    effect_light_destroy_of(effect, effect->light);
    material_effect_destroy(effect);
}

static void move_phases(EffectB84& effect) {
    for (std::size_t i = 0; i < std::size(effect.phases); ++i) {
        effect.phases[i] += effect.phase_speeds[i] * *effect_frame_time;
        if (effect.phases[i] > 1) {
            // Taking away 1 instead of setting 0 keeps the overshoot, so 1.02 goes on as 0.02 and
            // the movement stays even.
            effect.phases[i] -= 1;
        }
    }
}

static void draw_strips(const EffectB84& effect, const PrimitiveRun& run) {
    const u32 foot_colour = effect_colour(0.5, 0.5, 0.5, 1), top_colour = effect_colour(0, 0, 0, 0);
    for (int i = 0; i < strip_count; ++i) {
        // The sine over half a turn is 0 at phase 0, 1 at 0.5 and 0 again at 1, so a phase can
        // wrap without a jump. The strength of the effect scales it: at phase 0.5 and strength 0.5
        // the strip reaches halfway from its feet to its tops.
        const f32 height = math_sine(effect.phases[strip_phases[i]] * *half_turn_20A044) * phase_strength(effect);
        run.add_quad({second_feet[i], foot_colour}, {interpolate(second_feet[i], second_tops[i], height), top_colour},
                     {interpolate(first_feet[i], first_tops[i], height), top_colour}, {first_feet[i], foot_colour});
    }
}

static void draw_square(const EffectB84& effect, const PrimitiveRun& run) {
    // The square has full brightness from the start and darkens only while stopping: progress 0.25
    // leaves 0.75. With additive blending black adds nothing, so it is gone at the end.
    const f64 grey = effect.state == EffectStates::stopping ? 1 - effect.progress : 1;
    const u32 colour = effect_colour(grey, grey, grey, 1);
    run.add_quad({{1, 0, -1}, colour}, {{-1, 0, -1}, colour}, {{-1, 0, 1}, colour}, {{1, 0, 1}, colour});
}

GUEST_FUNCTION(sub_00135EC0, effect_b84_draw)
void effect_b84_draw(Ptr<EffectB84> effect, const Mat4& matrix, bool draw_now) {
    constexpr Ptr<const f32> half_width{0x207434}, half_depth{0x20C840};
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Phases move here and not in the update, so they advance only when the effect is really
    // drawn.
    move_phases(*effect);
    effect_light_set(effect->light, {1, 1, 1, 0}, phase_strength(*effect) * *effect_light_reach);
    render_reset_draw_state();
    // Stretches the square, which reaches from -1 to 1, to its width and depth. The y axis keeps
    // its scale, so the heights in the tables hold as they are. The size stands left of the matrix
    // so that it acts before the effect's own placing.
    Mat4 size = identity;
    size.rows[0].x = *half_width;
    size.rows[2].z = *half_depth;
    render_set_world(size * matrix);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKinds::triangles);
    draw_strips(*effect, run);
    draw_square(*effect, run);
}

}  // namespace title
