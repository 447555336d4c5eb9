// Strokes that shoot out of a place again and again. Once started, they never end.
#include "title/effects/rays/stroke_burst.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_shapes.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// Shoots strokes out from one centre at random angles, each growing until it fades out. A start
// command gives the strokes new angles and random starting points; update lets them set off one
// after another as the progress of the effect passes those points, and draw shows the ones under
// way. Each stroke runs once per start and then rests unseen. No other command is handled, so the
// effect stays in the running state. The phase of a stroke is shared by update, which advances it,
// and draw, which derives length and brightness from it.
static std::span<BurstStroke> strokes_of(StrokeBurst& effect) {
    return items(effect.strokes, effect.stroke_count);
}

// Splits the strokes by index: 0 to 29 are group 0, 30 to 39 group 1 and the rest group 2. Length
// and colour both depend on this, so a stroke must keep its index.
static std::size_t stroke_group(std::size_t stroke) {
    return stroke < 30 ? 0 : stroke < 40 ? 1 : 2;
}

// Gives the least length and the random amount added to it: group 0 spans 30 to 70, group 1 160 to
// 190, and any other group 15 to 45. The pulsing wedges use the same ranges.
RayLengths burst_lengths(std::size_t group) {
    constexpr Number first_least{0x1FABF0, 30}, first_spread{0x1FD058, 40}, second_least{0x1FB600, 160},
        second_spread{0x1FABF0, 30}, third_least{0x1FB4D4, 15}, third_spread{0x1FBC88, 30};
    switch (group) {
        case 0:
            return {first_least, first_spread};
        case 1:
            return {second_least, second_spread};
        default:
            return {third_least, third_spread};
    }
}

u32 burst_colour(std::size_t group, f64 strength) {
    constexpr Vec3 colours[] = {{1, 0, 0}, {0.5f, 0, 0}, {1, 1, 1}};
    // There is no check here, so the group must be 0, 1 or 2, unlike in burst_lengths, which
    // accepts any number.
    const Vec3& colour = colours[group];
    return effect_colour(colour.x * strength, colour.y * strength, colour.z * strength, 1);
}

static void begin_stroke(BurstStroke& stroke) {
    // The progress of the effect at which this stroke sets off, not a time. Speed, length and
    // width are left alone, so they survive a new start.
    stroke.start = random_f32();
    stroke.phase = 0;
    stroke.angle = random_f32() * effect_full_turn;
}

static void stroke_burst_command(Ptr<StrokeBurst> effect, EffectCommand command, f32 value) {
    constexpr Number usual_rate{0x1FAC6C, 10};
    if (command == EffectCommand::start) {
        // The value scales a base rate of 10, so 0.5 gives a rate of 5.
        phase_begin(*effect, EffectState::running, usual_rate * value);
        std::ranges::for_each(strokes_of(*effect), begin_stroke);
    }
}
GUEST_FUNCTION(sub_000FD6A0, stroke_burst_command);

static void stroke_burst_update(Ptr<StrokeBurst> effect) {
    constexpr Number rest{0x205070, -0.1};
    if (effect->state == EffectState::idle) {
        return;
    }
    if (phase_advance(*effect)) {
        // Pins the progress at its end without leaving the running state, so strokes with late
        // starting points still set off and finish.
        effect->progress = 1;
    }
    for (BurstStroke& stroke : strokes_of(*effect)) {
        // Waiting strokes have phase 0, which passes the test against -0.1, so only their starting
        // point holds them back. Finished ones are at -1 and fail it.
        if (stroke.start <= effect->progress && stroke.phase >= rest) {
            // At speed 1 the phase grows by twice the frame time; the speeds chosen at creation
            // lie between 0.6 and 1.8.
            stroke.phase += stroke.phase_speed * *effect_frame_time * 2;
            if (stroke.phase > 1) {
                // Far enough below the resting limit that the stroke is not advanced again until
                // begin_stroke sets its phase to 0.
                stroke.phase = -1;
            }
        }
    }
}
GUEST_FUNCTION(sub_000FD730, stroke_burst_update);

static Ptr<StrokeBurst> stroke_burst_create(Ptr<char> name) {
    constexpr Number least_speed{0x1FB608, 0.6}, speed_spread{0x1FB5A0, 1.2}, least_width{0x1FAC38, 0.1},
        width_spread{0x1FB5F4, 0.25};
    const auto effect = effect_create<StrokeBurst>(name, stroke_burst_node_type);
    if (!effect) {
        return effect;
    }
    effect->update = stroke_burst_update;
    effect->get_state = phased_effect_get_state;
    effect->command = stroke_burst_command;
    effect_material_init(effect->material, nullptr, BlendMode::add);
    effect->stroke_count = effect_records_create(effect->strokes, 60);
    for (std::size_t i = 0; BurstStroke & stroke : strokes_of(*effect)) {
        // The index advances once per stroke, in the same order as in draw, so that length and
        // colour belong to the same group.
        const RayLengths lengths = burst_lengths(stroke_group(i++));
        begin_stroke(stroke);
        stroke.phase_speed = least_speed + random_f32() * speed_spread;
        stroke.length = lengths.least + random_f32() * lengths.spread;
        stroke.half_width = least_width + random_f32() * width_spread;
    }
    return effect;
}
GUEST_FUNCTION(sub_000FD9D0, stroke_burst_create);

/// How bright a stroke is while it grows: it fades at the end.
static f64 brightness(f64 phase) {
    constexpr Number fading_begin{0x1FAC2C, 0.8};
    // Full until phase 0.8, then falling evenly: 0.9 gives 0.5 and 1 gives 0. The two parts meet
    // at 1, so there is no jump.
    return phase > fading_begin ? (1 - phase) / (1 - fading_begin) : 1;
}

GUEST_FUNCTION(sub_000FD9F0, stroke_burst_draw);
void stroke_burst_draw(Ptr<StrokeBurst> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number lift{0x1FB690, 60};
    if (!effect_draws_now(effect, matrix, draw_now) || effect_object_is_off(effect)) {
        return;
    }
    // The lift is added after the change to camera space, so it follows the vertical axis of the
    // camera, not that of the world.
    const Vec3 centre = CameraSpace::of(matrix.translation()) + Vec3{0, static_cast<f32>(lift), 0};
    render_reset_draw_state();
    const CameraSpace space;
    const CurrentMaterial material(effect->material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (std::size_t i = 0; const BurstStroke& stroke : strokes_of(*effect)) {
        // Counted before the test on the phase, because skipping a hidden stroke would shift the
        // groups of those after it.
        const std::size_t group = stroke_group(i++);
        // Leaves out strokes that still wait at 0 and those that rest at -1.
        if (stroke.phase > 0) {
            screen_ray_draw(run, centre, stroke.angle, stroke.half_width,
                            stroke.phase * 5 * stroke.length * effect->progress,
                            burst_colour(group, brightness(stroke.phase)));
        }
    }
}
}  // namespace title
