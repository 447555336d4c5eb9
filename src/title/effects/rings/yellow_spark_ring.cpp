// A ring that stands upright and fades in and out.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/rings/yellow_spark_ring.h"

#include "guest/substitute.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/drifting_sparks.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/spells/unlock_spell_glow.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"

namespace title {

// Draws an upright ring around three strips and lets sparks appear near it and fall. Commands
// begin a phase, whose strength sets how opaque the ring is, and the update fades it together with
// the sparks. The draw function moves the sparks before it draws, so they depend on being drawn to
// go on. The ring is placed by the matrix of the effect, but the sparks hold positions in the
// world and stay behind when the effect moves.
static void yellow_spark_ring_command(Ptr<YellowSparkRing> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x1FAC6C, 10};
    // Other commands leave the phase as it is. The cast below needs these three to share their
    // numbers with the states.
    if (command == EffectCommand::start || command == EffectCommand::hold || command == EffectCommand::stop) {
        phase_begin(*effect, static_cast<EffectState>(command), value * rate);
    }
}
GUEST_FUNCTION(sub_001000B0, yellow_spark_ring_command);

static void yellow_spark_ring_update(Ptr<YellowSparkRing> effect) {
    phase_fade_with_sprites(*effect, effect->sparks);
}
GUEST_FUNCTION(sub_00100110, yellow_spark_ring_update);

static Ptr<YellowSparkRing> yellow_spark_ring_create(Ptr<char> name) {
    const auto effect = effect_create<YellowSparkRing>(name, yellow_spark_ring_node_type);
    if (effect) {
        effect->update = yellow_spark_ring_update;
        effect->get_state = phased_effect_get_state;
        effect->command = yellow_spark_ring_command;
        effect_material_init(effect->ring_material, ring_texture_name, BlendMode::blend);
        effect_material_init(effect->spark_material, spark_texture_name, BlendMode::add,
                             MaterialFlag::usual | MaterialFlag::one_sided);
        drifting_sparks_create(effect->sparks, 20);
    }
    return effect;
}
GUEST_FUNCTION(sub_00100280, yellow_spark_ring_create);

// Gives back the parts in the reverse order of their creation. The effect itself goes last,
// because its fields are needed until then.
GUEST_FUNCTION(sub_001002A0, yellow_spark_ring_destroy);
void yellow_spark_ring_destroy(Ptr<YellowSparkRing> effect) {
    drifting_sparks_destroy(effect->sparks);
    effect_material_release(effect->spark_material);
    effect_material_release(effect->ring_material);
    effect_list_remove(effect);
}

static void move_sparks(YellowSparkRing& effect, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05}, spread{0x1FBF9C, 20}, fall{0x1FAC6C, 10};
    constexpr f64 least_size = 5;
    const bool emits = effect.state == EffectState::running || effect.state == EffectState::holding;
    DriftingSparks& sparks = effect.sparks;
    // The due test stands on the left so that it is called in every draw, even while the effect
    // fades and sends out nothing. With the operands swapped it would be skipped then.
    particles_step(
        sparks, sparks.motions, emission_is_due(sparks.emission_timer, period) && emits,
        [&](Sprite& sprite, DriftMotion& motion) {
            const auto side = [&] { return static_cast<f32>((2 * random_f32() - 1) * spread); };
            // A spark begins up to 20 units to each side and up or down from the effect, along the
            // axes of the world, so this square does not turn with the effect.
            drifting_spark_begin(sprite, motion, place + Vec3{side(), side(), 0}, least_size);
            motion.rise_factor = 1;  // these fall in mirrors, too
        },
        [&](Sprite& sprite, DriftMotion& motion) {
            // Lowers the direction by 10 for each second before the move uses it, so that the path
            // bends downwards more and more.
            motion.direction.y -= fall * *effect_frame_time;
            drifting_spark_move(sprite, motion);
        });
}

// The game's own ring has the same numbers, but its strips may meet in other ways.

/// A strip between two edges, and another one that crosses it along its middle, so that it can be seen from the side.
static void draw_strip(const PrimitiveRun& run, const Vec3 (&outer)[2], const Vec3 (&inner)[2], u32 colour,
                       const f32 (&texture)[2]) {
    // The crossing strip reaches this far to both sides of the plane, so it is 7 units deep.
    constexpr Number bulge{0x2060A0, 3.5};
    const Vec3 aside{0, 0, static_cast<f32>(bulge)};
    // Corners go round the strip. The texture runs along it between the two given values, and
    // across it from 0 at the first edge to 1 at the second.
    const auto draw = [&](const Vec3& a, const Vec3& b, const Vec3& c, const Vec3& d) {
        run.add_quad({a, colour, {texture[0], 0}}, {b, colour, {texture[1], 0}}, {c, colour, {texture[1], 1}},
                     {d, colour, {texture[0], 1}});
    };
    // The line halfway between the edges. For the ring, with radii of 20 and 2.5, it lies at
    // 11.25.
    const Vec3 begin = (outer[0] + inner[0]) * 0.5f, end = (outer[1] + inner[1]) * 0.5f;
    draw(outer[0], outer[1], inner[1], inner[0]);
    draw(begin + aside, end + aside, end - aside, begin - aside);
}

/// Three strips inside the ring: one lies across, the others stand at its ends.
static void draw_closing_strips(const PrimitiveRun& run, u32 colour) {
    // The strip across covers x from -12 to 12 and y from 15.5 to 18. The others go down from 18
    // to 8 and are 2.5 wide towards the middle, so they overlap the first one in its corners.
    constexpr Number strip_left{0x20C1F4, -12}, strip_right{0x20C1F8, 12}, strip_top{0x20C1FC, 18},
        strip_bottom{0x20A244, 8}, strip_width{0x204FAC, 2.5};
    const f32 left = strip_left, right = strip_right, top = strip_top, bottom = strip_bottom, width = strip_width;
    draw_strip(run, {{left, top, 0}, {right, top, 0}}, {{left, top - width, 0}, {right, top - width, 0}}, colour,
               {0, 1});
    draw_strip(run, {{left, top, 0}, {left, bottom, 0}}, {{left + width, top, 0}, {left + width, bottom, 0}}, colour,
               {0, 1});
    draw_strip(run, {{right, top, 0}, {right, bottom, 0}}, {{right - width, top, 0}, {right - width, bottom, 0}},
               colour, {0, 1});
}

static void draw_ring(YellowSparkRing& effect) {
    constexpr Number inner_radius{0x204FAC, 2.5}, height{0x1FB4D4, 15}, texture_begin{0x20C200, 1},
        texture_rate{0x20C204, 0.15915494};
    constexpr int segment_count = 30;
    const CurrentMaterial material(effect.ring_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    // Alpha is half the strength of the phase, so the ring stays half transparent at a strength of
    // 1.
    const u32 colour = effect_colour(1, 253 / 255.0, 17 / 255.0, phase_strength(effect) / 2);
    const auto angle = [](int segment) { return segment * effect_full_turn / segment_count; };
    // The z of the ring point becomes the height, which stands the ring upright. Its middle lies
    // 15 above the origin of the effect, so with a radius of 20 it reaches from -5 to 35.
    const auto corner = [&](f64 radius, int segment) {
        const Vec3 place = ring_point(radius, angle(segment));
        return Vec3{place.x, static_cast<f32>(place.z + height), 0};
    };
    // The rate is one part in a full turn, so the texture goes round once, backwards: 1 at segment
    // 0, 0.5 at segment 15 and 0 at segment 30.
    const auto texture = [&](int segment) { return static_cast<f32>(texture_begin - texture_rate * angle(segment)); };
    // The last segment ends at corner 30, not back at corner 0. The place is the same, but the
    // texture goes on to 0 instead of jumping back to 1.
    for (int i = 0; i < segment_count; ++i) {
        draw_strip(run, {corner(spark_ring_radius, i), corner(spark_ring_radius, i + 1)},
                   {corner(inner_radius, i), corner(inner_radius, i + 1)}, colour, {texture(i), texture(i + 1)});
    }
    draw_closing_strips(run, colour);
}

static void draw(Ptr<YellowSparkRing> effect, const Mat4& matrix, bool draw_now) {
    if (effect_draws_now(effect, matrix, draw_now)) {
        move_sparks(*effect, matrix.translation());
        render_reset_draw_state();
        render_set_world(matrix);
        draw_ring(*effect);
        // Sparks are already placed in the world; with the matrix of the effect they would be
        // shifted a second time.
        render_set_world(identity);
        sprites_draw(effect->spark_material, effect->sparks);
    }
}
GUEST_SUBSTITUTE(sub_00100CC0, draw);

}  // namespace title
