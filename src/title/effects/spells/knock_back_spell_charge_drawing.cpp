// What the burst of light shows: flecks and sparks of its flash, falling sparkles, rays and a glow.
#include "title/effects/spells/knock_back_spell_charge_drawing.h"

#include <cmath>

#include "title/drawing/gamma_ramp.h"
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
#include "title/effects/effect_sprite.h"
#include "title/effects/glows/ground_flash.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/spells/knock_back_spell_charge.h"
#include "title/files/file_stream.h"
#include "title/maths/random_numbers.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// ---- The flash ----

void begin_flash(KnockBackSpellCharge& effect, const Vec3& place) {
    // Restarts every fleck and spark, in use or not, so a new flash takes over the sprites of one
    // that is still fading. It only sets starting values; move_flash does the rest, in the same
    // draw unless play is suspended.
    constexpr Number fleck_size{0x1FAC6C, 10}, flash_width{0x1FBF9C, 20};
    for_each_particle(effect.flash_sprites, effect.flecks, [&](Sprite& sprite, KnockBackFleck& fleck) {
        sprite.position = random_place_near(place, fleck_size, flash_width);
        sprite.set_size(fleck_size);
        sprite.set_colour(effect.flash_colour, 1);
        fleck = {};
    });

    constexpr Number spark_size{0x20127C, 6}, spark_size_spread{0x1FAE78, 15};
    for_each_particle(effect.spark_sprites, effect.sparks, [&](Sprite& sprite, KnockBackSpark& spark) {
        spark.age = 0;
        // Kept in the spark because move_flash derives each later size from it. A random 0.5 gives
        // 6 + 15 * 0.5 = 13.5.
        spark.size = static_cast<f32>(spark_size + spark_size_spread * random_f32());
        sprite.position = place;
        sprite.set_size(spark.size);
        sprite.set_colour(effect.spark_colour, 1);
        // The y part lacks the - 1 of the others, so no spark starts downwards. After normalising,
        // x and z get a factor from 2 to 4 and y one from 1 to 2, each drawn separately, which
        // spreads the sparks wider than high. A way of {0.6, 0.8, 0} gives x from 1.2 to 2.4 and y
        // from 0.8 to 1.6.
        const Vec3 way = normalised(Vec3{2 * random_f32() - 1, 2 * random_f32(), 2 * random_f32() - 1});
        spark.velocity = {2 * (1 + random_f32()) * way.x, (1 + random_f32()) * way.y, 2 * (1 + random_f32()) * way.z};
    });
}

void move_flash(KnockBackSpellCharge& effect) {
    constexpr Number lives_in_second{0x1FAC2C, 0.8}, speed{0x1FB690, 60}, growth{0x1FAC54, 60};
    // Ages run from 0 to 1 at 0.8 in a second, so flecks and sparks live for 1 / 0.8 = 1.25
    // seconds at any frame rate.
    const f64 seconds = *effect_frame_time, step = seconds * lives_in_second;
    for_each_particle(effect.flash_sprites, effect.flecks, [&](Sprite& sprite, KnockBackFleck& fleck) {
        // The walk hands over free sprites too; without this test they would move and age as well.
        if (sprite.is_free()) {
            return;
        }
        // The time is added up first and then used as the speed, so the rise gets faster: 30 units
        // a second after half a second, 60 after a whole one.
        fleck.rise_time += seconds;
        sprite.position.y += fleck.rise_time * seconds * speed;
        // Width and height each grow by 60 to 120 units a second with their own random factor,
        // drawn anew in each frame, so a fleck doesn't stay quite square.
        sprite.half_width += (1 + random_f32()) * growth * seconds;
        sprite.half_height += (1 + random_f32()) * growth * seconds;
        sprite.set_colour(effect.flash_colour, 1 - fleck.age);
        particle_age(sprite, fleck.age, step);
    });
    for_each_particle(effect.spark_sprites, effect.sparks, [&](Sprite& sprite, KnockBackSpark& spark) {
        constexpr Number spark_fall{0x20C40C, 2.5};  // speed that a spark loses in a second
        if (sprite.is_free()) {
            return;
        }
        // Only the vertical speed changes. A spark that starts upwards at 1.5 stops rising after
        // 1.5 / 2.5 = 0.6 seconds and falls for the rest of its 1.25.
        spark.velocity.y -= seconds * spark_fall;
        sprite.position += spark.velocity * static_cast<f32>(seconds * speed);
        // Taken from the size at the start, not from the present one, so the spark shrinks evenly:
        // a size of 10 is 7.5 at age 0.25.
        sprite.set_size((1 - spark.age) * spark.size);
        sprite.set_colour(effect.spark_colour, flicker(Ptr<Sprite>::of(sprite)));
        particle_age(sprite, spark.age, step);
    });
}

// ---- The sparkles ----

void begin_sparkle(const KnockBackSpellCharge& effect, Sprite& sprite, KnockBackSparkle& sparkle, const Vec3& place) {
    constexpr Number half_width{0x1FAE78, 15}, width{0x1FB5B0, 16}, first_speed{0x1FABE4, 0.2};
    sparkle = {.age = 0, .size = static_cast<f32>(2 + 3 * random_f32()), .fall_speed = static_cast<f32>(first_speed)};
    sprite.position = random_place_near(place, half_width, width);
    sprite.set_size(sparkle.size);
    sprite.set_colour(effect.glow.colour, 1);
}

// The age grows by plain seconds, so a sparkle lives for one second. Its speed goes from 0.2 * 14
// = 2.8 units a second to 1.2 * 14 = 16.8, a drop of about 10 units in all.
void move_sparkle(const KnockBackSpellCharge& effect, Sprite& sprite, KnockBackSparkle& sparkle) {
    constexpr Number speed{0x2047D8, 14};
    const f64 seconds = *effect_frame_time;
    sparkle.fall_speed += seconds;
    sprite.position.y -= sparkle.fall_speed * seconds * speed;
    const f64 light = flicker(Ptr<Sprite>::of(sprite));
    // Read from the glow in each frame, so sparkles already in the air change colour together with
    // it. The flicker dims red, green and blue but leaves alpha alone.
    const Vec4& colour = effect.glow.colour;
    sprite.set_colour(colour.x * light, colour.y * light, colour.z * light, colour.w);
    sprite.set_size((1 - sparkle.age) * sparkle.size);
    particle_age(sprite, sparkle.age, seconds);
}

void move_sparkles(KnockBackSpellCharge& effect, const Vec3& place) {
    constexpr Number period{0x1FABBC, 0.05};
    // The timer is asked before the state, so it is also served in phases in which no sparkle may
    // appear.
    bool one_appears = emission_is_due(effect.emission_timer, period) &&
                       (effect.state == EffectState::running || effect.state == EffectState::holding);
    for_each_particle(effect.sparkle_sprites, effect.sparkles, [&](Sprite& sprite, KnockBackSparkle& sparkle) {
        if (!sprite.is_free()) {
            move_sparkle(effect, sprite, sparkle);
        } else if (one_appears) {
            begin_sparkle(effect, sprite, sparkle, place);
            one_appears = false;
        }
    });
}

// ---- Light and drawing ----

f32 strength_of(const KnockBackSpellCharge& effect) {
    // Rises with the progress while running and falls with it while bursting or stopping: a
    // progress of 0.3 gives 0.3 in the first case and 0.7 in the others. In any other state the
    // strength is full.
    switch (effect.state) {
        case EffectState::running:
            return effect.progress;
        case EffectState::bursting:
        case EffectState::stopping:
            return 1 - effect.progress;
        default:
            return 1;
    }
}

/// A growing light turns from blue to red.
Vec4 growing_colour(f32 progress) {
    constexpr Number change_begin{0x1FAF30, 0.7}, change_end{0x201134, 0.85}, brightness{0x1FB608, 0.6},
        first_green{0x1FB5FC, 0.3}, last_blue{0x1FABE4, 0.2};
    // 1 / (0.85 - 0.7): the light changes its colour between these two values of the progress.
    constexpr Number light_change_slope{0x20C410, 6.6666665};
    const f32 bright = static_cast<f32>(brightness);
    const Vec4 first{0, first_green, bright, 1};
    const Vec4 last{bright, 0, last_blue, 1};
    if (progress > change_end) {
        return last;
    }
    // Halfway, at 0.775, the factor is 0.075 * 6.67 = 0.5 and the colour {0.3, 0.15, 0.4, 1}. The
    // factor is 0 at 0.7 and 1 at 0.85, so the colour doesn't jump at either end.
    return progress > change_begin
               ? interpolate(first, last, static_cast<f32>((progress - change_begin) * light_change_slope))
               : first;
}

void shine(KnockBackSpellCharge& effect) {
    // Outside this phase the glow keeps the colour it had last, which the light, the rays and the
    // sparkles go on using.
    if (effect.state == EffectState::running) {
        effect.glow.colour = growing_colour(effect.progress);
    }
    if (!effect.light) {
        return;
    }
    // The burst takes the light's reach away at once, while the glow still fades with strength_of.
    if (effect.state == EffectState::bursting) {
        effect_light_set_reach(effect.light, 0);
        effect_light_apply(effect.light);
    } else {
        const Vec4& colour = effect.glow.colour;
        effect_light_set(effect.light, {colour.x, colour.y, colour.z, 0},
                         static_cast<f32>(strength_of(effect) * effect_light_reach));
    }
}

void draw_particles(KnockBackSpellCharge& effect) {
    render_reset_draw_state();
    // The particles hold places in the world, so they need no matrix of the effect. Both calls
    // come before the test for the mirrored scene, which leaves out the particles but not the rays
    // and the glow.
    render_set_world(identity);
    if (*scene_is_mirrored) {
        return;
    }
    if (effect.state == EffectState::bursting) {
        sprites_draw(effect.flash_material, effect.flash_sprites);
        sprites_draw(effect.spark_material, effect.spark_sprites);
    }
    // Drawn in every phase, so sparkles that are already falling can finish after new ones have
    // ceased to appear.
    sprites_draw(effect.spark_material, effect.sparkle_sprites);
}

void draw_ray(const KnockBackSpellCharge& effect, const KnockBackRay& ray, const Vec3& centre, bool is_mirrored,
              const PrimitiveRun& run) {
    constexpr Number width_share{0x1FB5F4, 0.25};
    constexpr Number quarter_turn{0x20AD18, 1.5707964};
    // Full for the first half of the phase, then down to 0: 0.75 gives 0.5. Only the ray's own
    // colour fades; half of the glow's colour remains in the mean below.
    const f64 fade = ray.phase >= 0.5f ? 1 - (ray.phase - 0.5) * 2 : 1;
    const Vec4& glow = effect.glow.colour;
    const u32 lit = effect_colour((ray.colour.x * fade + glow.x) / 2, (ray.colour.y * fade + glow.y) / 2,
                                  (ray.colour.z * fade + glow.z) / 2, 1);
    const u32 dark = effect_colour(0, 0, 0, 1);

    // The stored length is half the real one. With 10 and full strength the ray is 20 long and 5
    // to each side, so it is always half as wide as long.
    const f64 length = ray.length * strength_of(effect) * 2, half_width = length * width_share;
    // The stored angle is that of the ray's width; the ray itself points a quarter turn further.
    // Angle 0 puts the sides along x and the tip along y.
    const f64 across = ray.angle, along = ray.angle + quarter_turn;
    const Vec3 side{half_width * std::cos(across), half_width * std::sin(across), 0};
    const Vec3 tip{length * std::cos(along), length * std::sin(along), 0};
    const f32 left = is_mirrored ? 1 : 0, right = 1 - left;
    run.add_quad({centre - side, lit, {left, 1}}, {centre - side + tip, dark, {left, 0}},
                 {centre + side + tip, dark, {right, 0}}, {centre + side, lit, {right, 1}});
}

void draw_rays(KnockBackSpellCharge& effect, const Vec3& centre) {
    if (effect.state == EffectState::bursting) {
        return;
    }
    const CameraSpace space;
    const CurrentMaterial material(effect.ray_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    // Every second ray shows the texture with left and right swapped, so neighbours in the array
    // look less alike.
    bool is_mirrored = false;
    for (const KnockBackRay& ray : items(effect.rays, static_cast<u32>(effect.ray_count))) {
        draw_ray(effect, ray, centre, is_mirrored, run);
        is_mirrored = !is_mirrored;
    }
}

}  // namespace

// Moves the particles as well as drawing them, by one frame time for each call that gets past the
// first test. The light is set before the sparkles move, so they take this frame's colour.
GUEST_FUNCTION(sub_001111C0, knock_back_spell_charge_draw);
void knock_back_spell_charge_draw(Ptr<KnockBackSpellCharge> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    const Vec3& place = matrix.translation();
    if (effect->flash_is_requested && effect->state == EffectState::bursting) {
        begin_flash(*effect, place);
    }
    // Cleared in any phase, so a request that meets another phase than the burst is dropped and
    // not kept for later.
    effect->flash_is_requested = false;
    shine(*effect);
    // While play is suspended the particles stand still, but the light is still set and everything
    // is still drawn.
    if (!shell_query_is_play_suspended()) {
        if (effect->state == EffectState::bursting) {
            move_flash(*effect);
        }
        move_sparkles(*effect, place);
    }
    // Tested only after the movement, so the particles of an effect that is off go on ageing.
    if (!effect_object_is_off(effect)) {
        const Vec3 centre = CameraSpace::of(place);
        draw_particles(*effect);
        draw_rays(*effect, centre);
        effect_sprite_draw(effect->glow, centre, strength_of(*effect));
    }
}

}  // namespace title
