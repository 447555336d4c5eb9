// Bolts that flare up and go out. What uses them sets their way before each start.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/rays/jagged_bolt.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

// Lays a jagged path of 100 points from a start to a target and draws it as a chain of ribbons
// that overlap at their ends. The setters store start, bend and target; build_path reads them, so
// they have to be set before it. It walks from point to point, gives each a random width and then
// splits the path into runs by those widths. Drawing picks one of the two materials and makes a
// strip of each run, with a strength that follows the phase.
static Ptr<JaggedBolt> jagged_bolt_create(Ptr<char> name) {
    // The game's own code may begin a run at each point.
    constexpr u32 further_runs = std::size(JaggedBolt{}.points) * sizeof(BoltRun);
    const auto effect =
        effect_object_create(name, *jagged_bolt_node_type, sizeof(JaggedBolt) + further_runs).as<JaggedBolt>();
    if (effect) {
        effect->update = phased_effect_update_run_and_stop;
        effect->get_state = phased_effect_get_state;
        effect->command = phased_effect_command_start;
        // The order matters: the selector's 0 picks the first texture and any other value the
        // second.
        const Ptr<char> textures[] = {first_bolt_texture_name, Text{0x20C170, "second bolt.tga"}};
        for (std::size_t i = 0; EffectMaterial & material : effect->materials) {
            effect_material_init(material, textures[i++], BlendMode::blend,
                                 MaterialFlag::usual | MaterialFlag::repeats);
            // Along the bolt the texture coordinate goes up to 9.9 and has to repeat. Across it
            // there are only 0 and 1.
            material.block.clamping[0] = MaterialBlock::clamped_down;
        }
    }
    return effect;
}
GUEST_FUNCTION(sub_000FE9B0, jagged_bolt_create);

GUEST_FUNCTION(sub_000FE9D0, jagged_bolt_destroy);
void jagged_bolt_destroy(Ptr<JaggedBolt> effect) {
    for (EffectMaterial& material : effect->materials) {
        effect_material_release(material);
    }
    effect_list_remove(effect);
}

// With the hero at a height of 100 the point comes to lie at 80. The height is read once, when a
// setter is called, and does not follow him afterwards. Without a hero or his frame the point
// keeps its own height.
static Vec3 at_hero_height(const Vec3& point) {
    constexpr Number below_hero{0x1FBF9C, 20};
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero || !hero->frame) {
        return point;
    }
    const f32 height = scene_frame_world(hero->frame).translation().y - below_hero;
    return {point.x, height, point.z};
}

GUEST_FUNCTION(sub_000FED50, jagged_bolt_set_start);
void jagged_bolt_set_start(Ptr<JaggedBolt> effect, const Vec3& point) {
    effect->start = at_hero_height(point);
}

GUEST_FUNCTION(sub_000FEDB0, jagged_bolt_set_bend);
void jagged_bolt_set_bend(Ptr<JaggedBolt> effect, const Vec3& point) {
    effect->bend = at_hero_height(point);
}

GUEST_FUNCTION(sub_000FEE10, jagged_bolt_set_target);
void jagged_bolt_set_target(Ptr<JaggedBolt> effect, const Vec3& point) {
    effect->target = at_hero_height(point);
}

GUEST_FUNCTION(sub_000FEE70, jagged_bolt_set_material);
void jagged_bolt_set_material(Ptr<JaggedBolt> effect, u32 selector) {
    effect->selected_material = selector;
}

// The game's own bolts have their own steps, widths and colours.

/// Leads from the last point to the next: at first towards the bend, and from halfway on to the target, with a random
/// turn each time.
static Vec3 next_point(const JaggedBolt& effect, const Vec3& point, s32 steps_left) {
    constexpr f32 greatest_turn = 0.6f;
    // Compares squared distances. At 10 from the start and 20 from the target the share of the
    // bend is 1 - 100 / 400 = 0.75. It is 1 at the start and 0 from the point where both distances
    // are equal.
    const f64 from_start = distance_squared(point, effect.start), to_target = distance_squared(point, effect.target);
    const f32 bending = to_target > 0 ? static_cast<f32>(std::max(0.0, 1 - from_start / to_target)) : 0;
    const Vec3 way = interpolate(normalised(effect.target - point), normalised(effect.bend - point), bending);
    Mat4 turn = identity;
    // A random number of 0.5 means no turn; the extremes are 0.6 radians to either side.
    mat4_set_euler_angles(turn, 0, static_cast<f32>((2 * random_f32() - 1) * greatest_turn), 0);
    // The step is the remaining distance shared among the remaining steps: 990 with 99 left gives
    // 10. Measuring anew each time makes up for detours. steps_left must be at least 1.
    return point + transform(normalised(way), turn) * static_cast<f32>(std::sqrt(to_target) / steps_left);
}

/// A point that is wide enough begins a new run, and each run is brighter than the last one.
static void divide_into_runs(JaggedBolt& effect) {
    constexpr s32 run_limit = std::size(JaggedBolt{}.runs), last = std::size(JaggedBolt{}.points) - 1;
    constexpr f32 threshold_step = 0.05f;
    f32 threshold = 4;
    effect.runs[0] = {.weight = -1, .first_point = 0, .last_point = last};
    effect.run_count = 1;
    // Starting at 2 and stopping before the last point leaves at least two points in each run,
    // enough for a strip.
    for (s32 i = 2; i < last && effect.run_count < run_limit; ++i) {
        if (effect.widths[i] > threshold) {
            // The old run ends at the very point where the new one begins, so no gap opens between
            // them. The weights go -1, 3, 7.05, 11.15 as the threshold rises from 4 by 0.05 each
            // time.
            BoltRun& run = effect.runs[effect.run_count - 1];
            run.last_point = i;
            effect.runs[effect.run_count++] = {.weight = run.weight + threshold, .first_point = i, .last_point = last};
            threshold += threshold_step;
        }
    }
}

static void build_path(Ptr<JaggedBolt> effect) {
    constexpr f64 least_width = 1, width_spread = 3.3;
    constexpr s32 last = std::size(JaggedBolt{}.points) - 1;
    effect->points[0] = effect->start;
    effect->widths[0] = 0;
    // Takes 99 steps, with 99 left at the first and 1 at the last.
    for (s32 i = 1; i <= last; ++i) {
        effect->points[i] = next_point(*effect, effect->points[i - 1], last + 1 - i);
        effect->widths[i] = static_cast<f32>(least_width + random_f32() * width_spread);
    }
    // The last step is turned at random as well and would miss the target without this.
    effect->points[last] = effect->target;
    // Reads the widths, so it has to come after the loop.
    divide_into_runs(*effect);
}
GUEST_SUBSTITUTE(sub_000FEE80, build_path);

static void draw_run(const JaggedBolt& effect, const BoltRun& piece) {
    constexpr f64 texture_length = 10;  // in points
    constexpr f64 faintest = 0.5, full_weight = 30, end_share = 0.6;
    constexpr s32 last = std::size(JaggedBolt{}.points) - 1;
    // A weight of -1 is raised to the least brightness of 0.5, 3 gives 0.6, and from 15 on it is
    // 1, before the phase scales it.
    const f64 brightness = std::clamp(faintest + piece.weight / full_weight, faintest, 1.0) * phase_strength(effect);
    const Vec3& view = scene_camera_world->axis(2);
    const PrimitiveRun run(PrimitiveKind::triangle_strip);
    for (s32 i = piece.first_point; i <= piece.last_point; ++i) {
        // The lower limit of 1 avoids a division by zero in a run of a single point.
        const f64 place = static_cast<f64>(i - piece.first_point) / std::max(piece.last_point - piece.first_point, 1);
        // Each run fades along its way, to 0.8 of its brightness at the middle and 0.6 at its end.
        const u32 colour = effect_colour(1, 1, 1, brightness * (1 - place * (1 - end_share)));
        // Takes the neighbours from the whole path and not just from the run, so two runs have the
        // same edge at the point they share.
        const Vec3 along = effect.points[std::min(i + 1, last)] - effect.points[std::max(i - 1, 0)];
        // At right angles to both the path and the camera's axis, so the ribbon shows its broad
        // side. The width counts to each side of the path.
        const Vec3 across = normalised(cross(along, view)) * effect.widths[i];
        run.add({effect.points[i] + across, colour, {i / texture_length, 0}});
        run.add({effect.points[i] - across, colour, {i / texture_length, 1}});
    }
}

static void draw(Ptr<JaggedBolt> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    render_reset_draw_state();
    render_set_world(identity);
    const CurrentMaterial material(effect->materials[effect->selected_material != 0]);
    for (const BoltRun& piece : std::span(effect->runs).first(effect->run_count)) {
        draw_run(*effect, piece);
    }
}
GUEST_SUBSTITUTE(sub_000FEA00, draw);

}  // namespace title
