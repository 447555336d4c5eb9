// Curtains stand between two places on a circle, and are as high as their phase says.
#include "title/effects/rings/light_curtains.h"

#include <algorithm>
#include <iterator>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/edge_rays.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/system/game_state.h"

namespace title {

// Draws fifty curtains on a circle, each rising and sinking with one of its effect's pulses. Feet,
// tops, pulse numbers and colour mixes are in tables that light_curtains_prepare fills at random
// and that the effects share, so it has to run before the first draw. The tables hold a circle of
// radius 1; an effect adds its own pulses and scales, and the draw stretches the shape to size by
// the world matrix.
static constexpr int curtain_count = 50;

// Puts the top straight above the foot, at a random 0.25 to 0.75 of the given height.
static Vec3 top_above(const Vec3& foot, f64 height) {
    constexpr Number spread{0x1FABB8, 100}, least{0x1FABD0, 50}, unit{0x20A984, 0.005};
    return {foot.x, height * (random_f32() * spread + least) * unit, foot.z};
}

constexpr Array<Vec3, 50> curtain_second_feet{0x3539A8};  // on the ground, at the other end of the curtain
constexpr Array<Vec3, 50> curtain_first_tops{0x353C00};   // of the highest curtain, above curtain_first_feet
constexpr Array<Vec3, 50> curtain_second_tops{0x3540B0};  // of the highest curtain, above curtain_second_feet
constexpr Array<s32, 50> curtain_pulses{0x3543D8};        // which of the ten phases of an effect moves each curtain
constexpr Array<f32, 50> curtain_colour_mixes{0x354310};  // 0: the first of curtain_colours, 1: the second

/// On the ground, where a curtain begins; shared by all such effects, as all tables of curtains.
constexpr Array<Vec3, 50> curtain_first_feet{0x353E58};

void light_curtains_prepare() {
    constexpr Number radius_spread{0x1FB5F0, 0.75}, least_radius{0x1FB5F4, 0.25};
    constexpr f64 widest = 3;
    for (int i = 0; i < curtain_colour_mixes.size(); ++i) {
        // Radii run from 0.25 to 1, which leaves the middle of the circle empty.
        const f64 radius = random_f32() * radius_spread + least_radius;
        const f64 begin = random_f32() * effect_full_turn;
        // The far end lies up to 3 radians to either side and is held within one turn: begin 1
        // with an offset of -3 gives 0, not -2. The factor 1.0 makes the limit an f64, as
        // std::clamp wants one type.
        const f64 end = std::clamp(begin + (2 * random_f32() - 1) * widest, 0.0, effect_full_turn * 1.0);
        // Radius 0.25 gives 1.5 and radius 1 gives 0, so curtains at the rim are flat.
        const f64 height = (1 - radius) * 2;  // less towards the rim
        curtain_first_feet[i] = ring_point(radius, begin);
        curtain_second_feet[i] = ring_point(radius, end);
        curtain_first_tops[i] = top_above(curtain_first_feet[i], height);
        curtain_second_tops[i] = top_above(curtain_second_feet[i], height);
        // The remainder keeps the number within the phases of an effect, whose count is read from
        // the type itself.
        curtain_pulses[i] = random_u32() % std::size(RayPulses{}.phases);
        curtain_colour_mixes[i] = random_f32();
    }
}

static Ptr<LightCurtains> light_curtains_create(Ptr<char> name) {
    constexpr Number height{0x1FABD4, 900}, radius{0x205B4C, 60};
    const auto effect = effect_create<LightCurtains>(name, light_curtains_node_type);
    if (effect) {
        effect->update = phased_effect_update_fade_and_rewind;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start_stop;
        // The texture coordinate at the top goes far below 0, so the texture has to repeat.
        effect_material_init(effect->material, Text{0x20C5F4, "curtain.tga"}, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::repeats);
        ray_pulses_create(effect->pulses);
        effect->height_scale = height;
        effect->radius_scale = radius;
    }
    return effect;
}
GUEST_FUNCTION(sub_0011BA60, light_curtains_create);

GUEST_FUNCTION(sub_0011C290, light_curtains_set_radius_scale);
// Like the height scale, it is read anew in each draw, so a change shows in the next one.
void light_curtains_set_radius_scale(Ptr<LightCurtains> effect, f32 scale) {
    effect->radius_scale = scale;
}

GUEST_FUNCTION(sub_0011C2B0, light_curtains_set_height_scale);
void light_curtains_set_height_scale(Ptr<LightCurtains> effect, f32 scale) {
    effect->height_scale = scale;
}

// Applies the full scales in one level and reduced ones elsewhere: the default height of 900
// becomes 630. x and z share one width, so the circle stays round.
static Mat4 size_of(const LightCurtains& effect) {
    constexpr Number height_share{0x1FAF30, 0.7};
    const bool is_full = *current_level == Level::beam_duel;
    const f32 width = effect.radius_scale * (is_full ? 1 : f64{curtain_radius_share});
    const f32 height = effect.height_scale * (is_full ? 1 : f64{height_share});
    return {{{width, 0, 0, 0}, {0, height, 0, 0}, {0, 0, width, 0}, {0, 0, 0, 1}}};
}

/// red, green, blue, 0 to 255; a curtain has a colour between the two.
constexpr Array<const Vec3, 2> curtain_colours{0x21AFE4};

static void draw_curtain(const LightCurtains& effect, int index, const PrimitiveRun& run) {
    constexpr Number top_texture{0x205B58, -10};
    const u32 pulse = curtain_pulses[index];
    const f32 phase = effect.pulses.phases[pulse];
    // The product of pulse and effect strength; at 0 the top falls onto the foot and the curtain
    // has no area.
    const f32 height = ray_pulse_height(effect.pulses, pulse) * phase_strength(effect);
    const Vec3 colour = interpolate(curtain_colours[0], curtain_colours[1], curtain_colour_mixes[index]);
    const u32 foot_colour = effect_colour(colour.x * colour_unit, colour.y * colour_unit, colour.z * colour_unit, 1);
    // At phase 0.5 the texture runs from 0.5 at the foot to -5 at the top, so it both slides and
    // tightens as the phase grows.
    const f32 top = phase * top_texture;
    const Vec3 &first = curtain_first_feet[index], &second = curtain_second_feet[index];
    run.add_quad(
        {second, foot_colour, {1, phase}}, {interpolate(second, curtain_second_tops[index], height), 0, {1, top}},
        {interpolate(first, curtain_first_tops[index], height), 0, {0, top}}, {first, foot_colour, {0, phase}});
}

GUEST_FUNCTION(sub_0011BA80, light_curtains_draw);
void light_curtains_draw(Ptr<LightCurtains> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Moved once before the loop, so curtains that share a pulse are drawn with the same phase.
    ray_pulses_move(effect->pulses);
    render_reset_draw_state();
    render_set_world(size_of(*effect) * matrix);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (int i = 0; i < curtain_count; ++i) {
        draw_curtain(*effect, i, run);
    }
}

}  // namespace title
