// The star flickers: its light and rays have colours between two, and dark rays show between the bright ones when it is
// charged.
#include "title/effects/spells/cutting_spell_star_drawing.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/effect_sprite.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"

namespace title {

namespace {

// The first call only queues the star, and the second draws it. That one draws the child, sets the
// light and moves the points before it draws points, bright rays, glow and, for a charged star,
// dark rays. It also changes the effect: bright rays turn as they are drawn, and the scale of the
// dark rays is kept from frame to frame. Lengths and phases of the rays come from the update.
constexpr u32 charged = 1;  // target

// In these states the rays shrink by 1 - progress: at a progress of 0.25 a length of 20 becomes
// 15.
bool fades(const CuttingSpellStar& effect) {
    return effect.state == EffectState::bursting || effect.state == EffectState::stopping;
}

// Each channel mixes by itself, so two greys can give a tint: between 0.3 and 0.6, a mix of 0, 1,
// 0.5 gives 0.3, 0.6, 0.45.
Vec3 mixed_colour(const CuttingSpellStar& effect, const Vec3& mix) {
    const auto channel = [](f32 low, f32 high, f32 share) { return low + (high - low) * share; };
    const Vec4 &low = effect.low_colour, &high = effect.high_colour;
    return {channel(low.x, high.x, mix.x), channel(low.y, high.y, mix.y), channel(low.z, high.z, mix.z)};
}

/// Of light and glow. They keep their strength while the star bursts.
f32 strength_of(const CuttingSpellStar& effect) {
    return std::min(phase_strength(effect), 1.0f);
}

void shine(CuttingSpellStar& effect) {
    const auto mix = [&](u32 channel) { return flicker(Ptr<CuttingSpellStar>::of(effect), channel); };
    const Vec3 colour = mixed_colour(effect, {mix(0), mix(1), mix(2)});
    // The strength scales the reach of the light and leaves its colour alone.
    effect_light_set(effect.light, {colour.x, colour.y, colour.z, 0}, strength_of(effect) * effect_light_reach);
}

void move_points(const CuttingSpellStar& effect, FallingPoints& points, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05}, half_edge{0x1FAE78, 15}, edge{0x1FB5B0, 16},
        first_fall_time{0x1FABE4, 0.2}, fall{0x1FB690, 60};
    // The timer is asked before the state, so the call is made in every state, though new points
    // appear only while the star is held.
    const bool emits = emission_is_due(points.emission_timer, period) && effect.state == EffectState::holding;
    particles_step(
        points, points.motions, emits,
        [&](Sprite& sprite, FallMotion& motion) {
            motion.age = 0;
            motion.fall_time = first_fall_time;
            motion.size = 2 + random_f32();
            motion.fall_factor = mirrored_rise();
            sprite.position = random_place_near(place, half_edge, edge);
            sprite.set_size(motion.size);
            sprite.set_colour(effect.point_colour);
        },
        [&](Sprite& sprite, FallMotion& motion) {
            // The factor is -1 for points born in a mirror, which turns the fall of 60 into -60.
            falling_spark_move(sprite, motion, effect.point_colour, motion.fall_factor * fall);
        });
}

/// A pulsing ray grows out of the centre and back. One that has waited for its turn shoots away from there.
void draw_bright_ray(const CuttingSpellStar& effect, StarRay& ray, const Vec3& centre, const PrimitiveRun& run) {
    constexpr Number farther{0x1FBC88, 30};
    const f64 length = fades(effect) ? (1 - effect.progress) * ray.length : ray.length;
    // A ray that is not pulsing brightens with its phase. At phase 0 it is black, which adds
    // nothing to the picture, so a ray still waiting is not seen.
    const Vec3 colour = mixed_colour(effect, ray.colour_mix) * (ray.is_pulsing ? 1 : ray.phase);
    const u32 packed = effect_colour(colour.x, colour.y, colour.z, 1);
    if (ray.is_pulsing) {
        // Goes from 0 at phase 0 to 1 at 0.5 and back to 0, so the ray has no length when it
        // starts again.
        const f64 pulse = (1 - math_cosine(ray.phase * effect_full_turn)) / 2;
        screen_ray_draw(run, centre, ray.angle, ray.half_width, pulse * length, packed);
    } else {
        // Both ends move inwards as the phase rises. An unfaded ray of length 20 reaches from 50
        // to 130 at phase 0, from 25 to 75 at 0.5 and from 0 to 20 at 1.
        const f64 begin = (ray.length + farther) * (1 - ray.phase);
        screen_ray_draw(run, centre, ray.angle, ray.half_width, (4 - 3 * ray.phase) * length + begin, packed, begin);
    }
    // Turning happens only here, so the rays keep their angle while the star is off.
    ray.angle += ray.half_width * effect_frame_steps();
}

void draw_bright_rays(CuttingSpellStar& effect, const Vec3& centre) {
    // These three hold for the scope and end in reverse order, the run before its material.
    const CameraSpace space;
    const CurrentMaterial material(effect.ray_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (StarRay& ray : items(effect.rays, effect.ray_count)) {
        // Without a target a ray shows only once it pulses.
        if (effect.target || ray.is_pulsing) {
            draw_bright_ray(effect, ray, centre, run);
        }
    }
}

void draw_dark_rays(CuttingSpellStar& effect, const Vec3& centre) {
    constexpr Number begin{0x20C1AC, 1.6}, growth{0x204FAC, 2.5};
    if (effect.state == EffectState::running) {
        // Grows over the last part of the start: progress 1.6 gives 0, 1.8 gives 0.5 and 2 gives
        // 1. Later states keep the last value.
        effect.dark_ray_scale = std::max((effect.progress - begin) * growth, 0.0);
    }
    const f64 scale = effect.dark_ray_scale * (fades(effect) ? 1 - effect.progress : 1) / 2;
    const CameraSpace space;
    const CurrentMaterial material(effect.dark_ray_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const StarRay& ray : items(effect.rays, effect.ray_count)) {
        if (ray.is_pulsing) {
            // Black is blended over the picture here, not added, so it covers the bright rays.
            // These rays are twice as wide and do not pulse.
            screen_ray_draw(run, centre, ray.angle, ray.half_width * 2, ray.length * scale, effect_colour(0, 0, 0, 1));
        }
    }
}

}  // namespace

GUEST_FUNCTION(sub_00109CC0, cutting_spell_star_draw);
void cutting_spell_star_draw(Ptr<CuttingSpellStar> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number plain_glow{0x1FB5FC, 0.3};
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    // Stands before the test for idle because the child has a state of its own.
    effect_draw_child(effect->child, matrix);
    if (effect->state == EffectState::idle) {
        return;
    }
    const Vec3& place = matrix.translation();
    // With a set for each view, drawing the mirror does not move the points of the plain view a
    // second time.
    FallingPoints& points = *scene_is_mirrored ? effect->mirrored_points : effect->points;
    shine(*effect);
    move_points(*effect, points, place);
    // Comes after the light and the points, which go on while the star is off.
    if (effect_object_is_off(effect)) {
        return;
    }
    // The sprites already have places in the world, so no other matrix may move them.
    render_set_world(identity);
    render_reset_draw_state();
    sprites_draw(effect->point_material, points);

    const Vec3 centre = CameraSpace::of(place);
    draw_bright_rays(*effect, centre);
    effect_sprite_draw(effect->glow, centre, strength_of(*effect) * (effect->target ? 1 : f64{plain_glow}));
    if (effect->target == charged) {
        draw_dark_rays(*effect, centre);
    }
}

}  // namespace title
