// Seven shells around one axis that swell and fade, as soon as the effect is created.
#include "title/effects/rings/swelling_shells.h"

#include "title/drawing/gamma_ramp.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_material.h"
#include "title/effects/ring_band.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/system/game_state.h"

namespace title {

/// Calls the function for each shell with its place among them, 0 to 1.
template <class Function>
static void for_each_shell(SwellingShells& effect, Function&& function) {
    // With eight records the places are 0, 1/7, 2/7 and so on up to exactly 1. The count has to be
    // at least 2, since it is divided by one less than that.
    f32 index = 0;
    for (SwellingShell& shell : items(effect.shells, effect.shell_count)) {
        function(shell, index++ / static_cast<f32>(effect.shell_count - 1));
    }
}

// Only a start has an effect. It begins the running phase and lays out every shell afresh, so a
// second start replaces whatever the shells held before.
static void swelling_shells_command(Ptr<SwellingShells> effect, EffectCommand command, f32 value) {
    constexpr Number height{0x1FAC70, 70}, least_size{0x1FB5FC, 0.3}, size_spread{0x1FAF30, 0.7},
        base_radius{0x1FBC88, 30}, top_radius{0x205010, 25};
    if (command != EffectCommand::start) {
        return;
    }
    phase_begin(*effect, EffectState::running, value);
    for_each_shell(*effect, [&](SwellingShell& shell, f64 place) {
        // The size grows from 0.3 at place 0 to 1 at place 1, slowly at first because the sine is
        // multiplied by the place again. Base radii therefore run from 9 to 30 and top radii from
        // 7.5 to 25, while heights fall from 70 to 0. At place 3/7 the size is about 0.49, which
        // gives a base radius of 14.6 and a height of 40.
        const f64 size = math_sine(place * quarter_turn) * place * size_spread + least_size;
        // The two scales are left out and so become 0; scale_shells fills them before anything is
        // drawn.
        shell = {.base_radius = static_cast<f32>(size * base_radius),
                 .top_radius = static_cast<f32>(size * top_radius),
                 .height = static_cast<f32>((1 - place) * height)};
    });
}
GUEST_FUNCTION(sub_00110070, swelling_shells_command);

static Ptr<char> texture_name(bool is_second_variant) {
    if (is_second_variant) {
        constexpr Text second_shell_texture_name{0x20C3C4, "second shell.tga"};  // of variant 1
        return second_shell_texture_name;
    }
    // The level is read once, when the effect is created. The second variant returns above and
    // does not depend on the level.
    return *current_level == Level::bounce_lesson ? Text{0x20C3A4, "shell 12.tga"} : Text{0x20C384, "shell.tga"};
}

template <bool is_second_variant>
static Ptr<SwellingShells> swelling_shells_create(Ptr<char> name) {
    const auto effect = effect_create<SwellingShells>(name, swelling_shells_node_type);
    if (effect) {
        effect->update = phased_effect_update_run_past_end;
        effect->get_state = phased_effect_get_state;
        effect->command = swelling_shells_command;
        effect_material_init(effect->material, texture_name(is_second_variant), BlendMode::blend,
                             MaterialFlag::usual | MaterialFlag::repeats);
        // The records must exist before the start below, because that command walks through shells
        // and shell_count.
        effect->shell_count = effect_records_create(effect->shells, 8);
        effect_object_command(effect, EffectCommand::start, 1);
    }
    return effect;
}
GUEST_FUNCTION(sub_001102B0, swelling_shells_create<false>);
GUEST_FUNCTION(sub_001102D0, swelling_shells_create<true>);

/// The first shell swells up and shrinks again, the last one swells early and stays large. Those between do both.
static void scale_shells(SwellingShells& effect) {
    constexpr Number swelling_time{0x1FABE4, 0.2}, shrinking{0x1FB5F4, 0.25};
    constexpr f64 lives_after_swelling = 5;
    constexpr Number shell_swell_angle{0x20C3E4, 7.853982};  // radians for each unit of progress; a quarter turn at 0.2
    const f64 progress = effect.progress;
    // This sine is 0 at progress 0, 1 at one half and 0 again at 1.
    const f64 first = math_sine(progress * effect_half_turn);
    // Both branches give 1 at progress 0.2, so there is no jump between them. Afterwards the angle
    // goes on from a quarter turn to a half turn at progress 1, so the value sinks slowly: about
    // 0.71 at 0.6, and 0 at the end.
    const f64 last = math_sine(
        progress < swelling_time ? progress * shell_swell_angle
                                 : ((progress - swelling_time) * lives_after_swelling * shrinking + 1) * quarter_turn);
    for_each_shell(effect, [&](SwellingShell& shell, f64 place) {
        // A blend by place, the same for radii and height, so that a shell keeps its proportions.
        // At progress 0.2 the first is 0.59 and the last 1, which gives the shell at place 3/7 a
        // scale of about 0.76.
        shell.radius_scale = shell.height_scale = (1 - place) * first + place * last;
    });
}

GUEST_FUNCTION(sub_001102F0, swelling_shells_draw);
void swelling_shells_draw(Ptr<SwellingShells> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number fading_begin{0x1FAC2C, 0.8}, texture_top{0x1FAC38, 0.1};
    constexpr f64 fading_slope = 5;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    scale_shells(*effect);
    render_reset_draw_state();
    render_set_world(matrix);
    // Fading takes up the last fifth: alpha is 1 at progress 0.8, 0.5 at 0.9 and 0 at 1. Before
    // that the value lies above 1, for example 2.5 at progress 0.5, and is passed on like that.
    const u32 colour = effect_colour(1, 1, 1, 1 - (effect->progress - fading_begin) * fading_slope);
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for_each_shell(*effect, [&](const SwellingShell& shell, f64 place) {
        if (place < 1) {                                              // the last one has no height
            constexpr Number shell_side_angle{0x20C3E8, 0.62831855};  // radians of one of ten sides
            ring_band_draw(run,
                           {.radius = shell.radius_scale * shell.base_radius,
                            .top_radius = shell.radius_scale * shell.top_radius,
                            .height = shell.height_scale * shell.height,
                            .side_count = 10,
                            .side_angle = shell_side_angle,
                            .texture_step = 1,
                            .texture_top = texture_top},
                           colour);
        }
    });
}

}  // namespace title
