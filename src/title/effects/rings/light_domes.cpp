// The domes are caps of balls that swell one after another.
#include "title/effects/rings/light_domes.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/system/case_table.h"

namespace title {

// Draws five caps of balls, stacked 40 units apart, whose widths swell in a wave that passes from
// one to the next. Commands and updates only change the state and progress, while light_domes_draw
// moves the shared phase on and then builds the geometry anew. Each dome derives its width from
// that phase, its own lead and the state. When the first entry of dome_entries is zero, a dome's
// index picks its pulse directly; otherwise find_ranked picks it by way of the table.
static constexpr Ptr<const u32> dome_entries{0x12362C};  // code address for each dome

// Hold and stop share a branch that casts the command to a state, so both enums must keep equal
// values for these two. Their value is multiplied by 2.5 first, so 2 becomes 5, while start passes
// its value unchanged. Other commands have no effect.
static void light_domes_command(Ptr<LightDomes> effect, EffectCommand command, f32 value) {
    constexpr Number fading_rate{0x204FAC, 2.5};
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
    } else if (command == EffectCommand::hold || command == EffectCommand::stop) {
        phase_begin(*effect, static_cast<EffectState>(command), value * fading_rate);
    }
}
GUEST_FUNCTION(sub_00122BD0, light_domes_command);

// The state goes to idle only once phase_fade_two_ways returns true.
static void light_domes_update(Ptr<LightDomes> effect) {
    if (phase_fade_two_ways(*effect)) {
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_00122C50, light_domes_update);

// When effect_create yields null, nothing is set up and the caller gets the null.
static Ptr<LightDomes> light_domes_create(Ptr<char> name) {
    const auto effect = effect_create<LightDomes>(name, light_domes_node_type);
    if (effect) {
        effect->update = light_domes_update;
        effect->get_state = phased_effect_get_state;
        effect->command = light_domes_command;
        effect_material_init(effect->material, Text{0x20C654, "dome.tga"}, BlendMode::blend);
    }
    return effect;
}
GUEST_FUNCTION(sub_00122D60, light_domes_create);

/// How wide a dome is at the moment. The image says which pulse it has.
static f32 size_of(const LightDomes& effect, int index) {
    struct Pulse {
        f64 lead;  // before the first dome, in phases
        f64 size;
    };
    constexpr Number second_lead{0x1FABE4, 0.2}, third_lead{0x1FB5EC, 0.4}, fourth_lead{0x1FB608, 0.6},
        fifth_lead{0x1FAC2C, 0.8};
    constexpr Number second_size{0x201130, 0.9}, third_size{0x1FAC2C, 0.8}, fourth_size{0x1FAF30, 0.7},
        fifth_size{0x1FB608, 0.6};
    const Pulse pulses[] = {{0, 1},
                            {second_lead, second_size},
                            {third_lead, third_size},
                            {fourth_lead, fourth_size},
                            {fifth_lead, fifth_size}};
    constexpr Number least{0x1FABE4, 0.2};
    constexpr f64 widening = 3;
    const Pulse& pulse = *dome_entries ? *find_ranked(pulses, dome_entries, index) : pulses[index];
    // The sine keeps the factor between 1 and 3, so a dome never shrinks to nothing here. At phase
    // 0.35 the third pulse has a lead of 0.4, which makes three quarters of a turn and a sine of
    // -1, so its size is 1 * 0.8.
    const f64 size = (2 + math_sine((effect.phase + pulse.lead) * effect_full_turn)) * pulse.size;
    switch (effect.state) {
        case EffectState::running:
            // The domes grow in with the progress but never fall below 0.2: a size of 2 at
            // progress 0.05 would give 0.1, and 0.2 is used.
            return std::max<f64>(size * effect.progress, least);
        case EffectState::stopping:
            // While stopping, a dome widens to as much as four times its size. At progress 0.5 the
            // factor is 2.5.
            return size * (1 + effect.progress * widening);
        default:
            return size;
    }
}

static void draw_dome(const LightDomes& effect, int index, const PrimitiveRun& run) {
    constexpr Number scale{0x1FABB8, 100}, distance{0x1FC8B0, 40}, longitude_step{0x1FAC38, 0.1},
        texture_scale{0x1FABC8, 0.01}, full_alpha{0x1FB5FC, 0.3};
    constexpr int band_count = 7, patch_count = 11;
    // Holding fades the domes as stopping does, so progress 0 means full strength in both states.
    // At progress 0.5 the alpha is 0.15.
    const bool fades = effect.state == EffectState::holding || effect.state == EffectState::stopping;
    const u32 colour = effect_colour(1, 1, 1, (fades ? 1 - effect.progress : 1) * full_alpha);
    const f64 radius = size_of(effect, index) * 2.0 * scale;
    const auto corner = [&](int band, int patch) -> BatchVertex {
        constexpr Number dome_latitude_step{0x20C66C,
                                            0.15707964};  // radians between two of the eight circles of a dome
        const f64 latitude = band * dome_latitude_step;
        const f64 longitude = (patch * longitude_step - 0.5) * effect_full_turn;
        // These are points of a ball of radius 1, so the texture coordinates made from them do not
        // change as the dome swells. The image lies flat over the dome with its middle at the top,
        // and the coordinates leave 0 to 1 past a latitude of 30 degrees.
        const f64 x = math_sine(latitude) * math_sine(longitude), y = math_sine(latitude) * math_cosine(longitude);
        const f64 texture = scale * texture_scale;
        // Taking 1 from the cosine puts the top of the cap at height 0 whatever its radius, so
        // swelling moves only the rim. The tops stay 40 apart: the fourth dome, index 3, has its
        // top at -120.
        return {{radius * x, radius * y, radius * (math_cosine(latitude) - 1) - distance * index},
                colour,
                {x * texture + 0.5, y * texture + 0.5}};
    };
    for (int band = 0; band < band_count; ++band) {
        for (int patch = 0; patch < patch_count; ++patch) {
            run.add_quad(corner(band, patch + 1), corner(band + 1, patch + 1), corner(band + 1, patch),
                         corner(band, patch));
        }
    }
}

GUEST_FUNCTION(sub_00122D80, light_domes_draw);
void light_domes_draw(Ptr<LightDomes> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    constexpr int dome_count = 5;
    // The phase moves once per drawn frame, before the first dome, so that all five share one
    // moment. It stands still while the effect is not drawn.
    cycle_advance(effect->phase, *effect_frame_time / 2.0);
    render_reset_draw_state();
    render_set_world(matrix);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (int i = 0; i < dome_count; ++i) {
        draw_dome(*effect, i, run);
    }
}

}  // namespace title
