// Puffs and sparks rise and fall behind the light, and rays, a glow and a halo are drawn on the screen around it.
#include "title/effects/spells/light_spell_glow_drawing.h"

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/scenery/winged_motes.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/system/game_state.h"

namespace title {

// Moves the puffs and sparks of a light, then draws them together with its motes, rays, glow and
// halo. A draw that goes ahead steps both kinds of particle first, passes the phase strength to
// the motes as their opacity, and only then asks whether the effect is off. Particles are drawn in
// the world; rays, glow and halo share one centre in camera space. The rays are only read here, as
// the update moves them.
static constexpr Number emission_period{0x1FABBC, 0.05};

static void begin_puff(const LightSpellGlow& effect, Sprite& sprite, f32& age, const Vec3& place) {
    constexpr Number size{0x1FAC6C, 10};
    sprite.position = place;
    sprite.set_size(size);
    sprite.set_colour(effect.puff_colour);
    age = 0;
}

/// A puff rises, and drifts to where the effect's frame points.
static void move_puff(const LightSpellGlow& effect, Sprite& sprite, f32& age, const Mat4& matrix) {
    constexpr Number drift{0x20C650, 30}, rise{0x1FB690, 60}, growth{0x1FBF9C, 20};
    const f64 seconds = *effect_frame_time;
    // Points diagonally between two axes of the frame. Only x and z are used, so a tilted frame
    // doesn't change the steady rise of 60 units a second.
    const Vec3 ahead = matrix.axis(2) + matrix.axis(0);
    sprite.position += Vec3{ahead.x * seconds * drift, rise * seconds, ahead.z * seconds * drift};
    // Over its life of one second a puff grows from 10 to 30.
    sprite.set_size(sprite.half_width + seconds * growth);
    sprite.set_colour(effect.puff_colour, 1 - age);
    particle_age(sprite, age, seconds);
}

static void move_puffs(LightSpellGlow& effect, const Mat4& matrix) {
    // Puffs appear only while the light holds, sparks in any phase but stopping. The timer is
    // asked first, so it is served in the other phases too.
    const bool emits = emission_is_due(effect.puff_timer, emission_period) && effect.state == EffectState::holding;
    particles_step(
        effect.puff_sprites, effect.puff_ages, emits,
        [&](Sprite& sprite, f32& age) { begin_puff(effect, sprite, age, matrix.translation()); },
        [&](Sprite& sprite, f32& age) { move_puff(effect, sprite, age, matrix); });
}

static void begin_spark(const LightSpellGlow& effect, Sprite& sprite, FallingSpark& spark, const Vec3& place) {
    constexpr Number first_fall{0x1FABE4, 0.2}, half_edge{0x1FAE78, 15}, edge{0x1FB5B0, 16};
    spark = {.age = 0, .size = 2 + random_f32(), .fall_time = first_fall};
    sprite.position = random_place_near(place, half_edge, edge);
    sprite.set_size(spark.size);
    sprite.set_colour(effect.spark_colour);
}

static void move_sparks(LightSpellGlow& effect, const Vec3& place) {
    constexpr Number fall{0x1FB690, 60};
    const bool emits = emission_is_due(effect.spark_timer, emission_period) && effect.state != EffectState::stopping;
    particles_step(
        effect.spark_sprites, effect.sparks, emits,
        [&](Sprite& sprite, FallingSpark& spark) { begin_spark(effect, sprite, spark, place); },
        [&](Sprite& sprite, FallingSpark& spark) { falling_spark_move(sprite, spark, effect.spark_colour, fall); });
}

static void draw_rays(LightSpellGlow& effect, const Vec3& centre) {
    // In a mirrored scene the rays are flipped top to bottom, except in a beam duel. Half a turn
    // minus the angle does this and keeps left and right: 0, straight up, becomes straight down.
    const bool is_upside_down = *scene_is_mirrored && !level_is_beam_duel();
    const Vec4 &first = effect.first_ray_colour, &second = effect.second_ray_colour;
    const CameraSpace space;
    const CurrentMaterial material(effect.ray_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const LightSpellGlowRay& ray : items(effect.rays, effect.ray_count)) {
        const Vec3& mix = ray.colour_mix;
        // Each channel has its own share. Blue from 0.1 to 0.5 with a share of 0.5 gives 0.3.
        const u32 colour = effect_colour(first.x + (second.x - first.x) * mix.x, first.y + (second.y - first.y) * mix.y,
                                         first.z + (second.z - first.z) * mix.z, 1);
        // A smooth swell: 0 at phase 0, 0.5 at 0.25, 1 at 0.5 and 0 again at 1, where the update
        // seeds the ray anew.
        const f64 pulse = (1 - math_cosine(ray.phase * effect_full_turn)) / 2;
        screen_ray_draw(run, centre, is_upside_down ? effect_half_turn - ray.angle : ray.angle, ray.half_width,
                        pulse * ray.length * phase_strength(effect), colour);
    }
}

static void draw_halo(LightSpellGlow& effect, const Vec3& centre) {
    constexpr Number size{0x1FBC88, 30};
    const u32 colour = effect_colour(0.5, 0.5, 0.5, 1);
    // The strength changes the size and not the brightness: at 0.5 the halo reaches 15 to each
    // side and keeps its grey.
    const f32 half = phase_strength(effect) * size;
    const CameraSpace space;
    const CurrentMaterial material(effect.halo_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    run.add_quad({centre + Vec3{-half, -half, 0}, colour, {0, 1}}, {centre + Vec3{-half, half, 0}, colour, {0, 0}},
                 {centre + Vec3{half, half, 0}, colour, {1, 0}}, {centre + Vec3{half, -half, 0}, colour, {1, 1}});
}

GUEST_FUNCTION(sub_00120910, light_spell_glow_draw);
void light_spell_glow_draw(Ptr<LightSpellGlow> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // Must stay before the test for an effect that is off. The update waits for the last puff and
    // spark to go, and if they stopped ageing here, a stopped light could stay attached to the
    // rooms.
    move_puffs(*effect, matrix);
    move_sparks(*effect, matrix.translation());
    const f32 strength = phase_strength(*effect);
    if (effect->companion) {
        winged_motes_request_update(effect->companion);
        winged_motes_set_opacity(effect->companion, strength);
    }
    if (effect_object_is_off(effect)) {
        return;
    }
    effect_draw_child(effect->companion, matrix);
    render_reset_draw_state();
    // A mirrored scene goes without puffs and sparks but keeps the rays, the glow and the halo.
    if (!*scene_is_mirrored) {
        render_set_world(identity);
        sprites_draw(effect->puff_material, effect->puff_sprites);
        sprites_draw(effect->spark_material, effect->spark_sprites);
    }
    const Vec3 centre = CameraSpace::of(matrix.translation());
    draw_rays(*effect, centre);
    effect_sprite_draw(effect->glow, centre, strength);
    draw_halo(*effect, centre);
}

}  // namespace title
