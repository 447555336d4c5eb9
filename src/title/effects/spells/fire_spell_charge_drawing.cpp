// What the fire spell's ball shows: rising fire, rays, a burst at its end, and its light.
#include "title/effects/spells/fire_spell_charge_drawing.h"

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
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/effects/spells/fire_spell_charge.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/game_state.h"

namespace title {

namespace {

/// A mirror shows particles of its own, which sink.
void move_particles(FireSpellCharge& effect, const Vec3& centre) {
    // Each moment that is due brings four particles, at most 100 times a second in the normal view
    // and 60 times in a mirror.
    constexpr Number mirrored_period{0x1FD06C, 0.016666668}, size{0x1FC8B0, 40}, radius{0x2060A0, 3.5},
        rise_speed{0x1FABB8, 100};
    constexpr int particles_in_period = 4;
    constexpr f64 lives_in_second = 2;
    const bool is_mirrored = *scene_is_mirrored;
    // Each view has its own pool and its own timer, so drawing the mirror does not age the
    // particles of the normal view.
    RisingParticles& particles = is_mirrored ? effect.mirrored_particles : effect.particles;
    const f64 step = *effect_frame_time * lives_in_second;
    const auto age_after = [&](f64 age) {  // a new particle has its full size at first, and then goes on at this age
        // With rays on, particles start older as the charge grows: a progress of 0.2 gives age 0.1
        // and a size of 36, full progress gives age 0.5 and a size of 20. Without rays the start
        // is always at 0.5.
        const f32 first_age = effect.shows_rays ? effect.progress / 2 : 0.5f;
        // An age below zero is a wait. Half a step of margin rounds its end to the nearest frame:
        // with a step of 0.033, an age of -0.05 still waits, while -0.01 already becomes the first
        // age.
        return age < -step / 2 ? static_cast<f32>(age) : first_age;
    };
    const bool is_due =
        emission_is_due(particles.emission_timer, is_mirrored ? f64{mirrored_period} : f64{dense_particle_period});
    // The pool is stepped in all states that are drawn; outside running the count of new particles
    // is 0, and the old ones die out.
    particles_step(
        particles, particles.motions, is_due && effect.state == EffectState::running ? particles_in_period : 0,
        [&](Sprite& sprite, RiseMotion& motion) {
            motion.age = age_after(particle_new_age(1, lives_in_second));
            motion.size = size;
            motion.rise_factor = mirrored_rise();
            sprite.position = centre + random_direction() * radius;
            sprite.set_size(motion.size);
            sprite.set_colour(effect.particle_colour);
        },
        [&](Sprite& sprite, RiseMotion& motion) {
            sprite.position.y += motion.rise_factor * *effect_frame_time * rise_speed;
            sprite.set_colour(effect.particle_colour);
            // A waiting particle already rises but keeps its full size. Without the return, an age
            // of -0.5 would make it one and a half times as large.
            if (motion.age < 0) {
                motion.age = age_after(motion.age + step);
                return;
            }
            sprite.set_size((1 - motion.age) * motion.size);
            particle_age(sprite, motion.age, step);
        });
}

void begin_burst(Sprite& sprite, FireBurstParticle& particle, const Vec3& centre) {
    constexpr Number spread{0x1FAC3C, 1.5}, least_rise{0x1FB608, 0.6}, rise_spread{0x1FB5EC, 0.4};
    constexpr u32 reddish = 0xC8FF6464;
    const auto side = [] { return 2 * random_f32() - 1; };
    // The upward 1 keeps the vector from having no length before it is normalised, and limits how
    // far it leans sideways. Its height is not used afterwards, as the rise is drawn separately.
    const Vec3 way = normalised(Vec3{side(), 1, side()});
    const f64 speed = (0.5 + random_f32()) * spread;
    // Velocities are distances in a step of a 60th of a second, not in a second. The speed lies
    // between 0.75 and 2.25, the rise between 0.6 and 1.
    particle.velocity = {way.x * speed, rise_spread * random_f32() + least_rise, way.z * speed};
    particle.is_falling = false;
    sprite.position = centre;
    // The speed is the size too, so that the faster sprites are the larger ones.
    sprite.set_size(speed);
    sprite.colour = reddish;
    sprite.turn = random_u32() % 32;
}

/// One step of a sprite, a 60th of a second long. It fades once it falls.
void fly(Sprite& sprite, FireBurstParticle& particle) {
    constexpr Number braking{0x1FAC40, 0.9}, fall{0x1FBC84, 0.03};
    constexpr u32 one_alpha = 1 << 24, alpha_step = 2;
    // A sprite that has faded out stays out until the next burst sets it up anew.
    if (sprite.is_free()) {
        return;
    }
    particle.velocity.x *= braking;
    particle.velocity.z *= braking;
    // A rise of 0.6 is used up after about 20 steps, a third of a second; then the sprite falls
    // and begins to fade.
    particle.velocity.y -= fall;
    sprite.position += particle.velocity;
    particle.is_falling |= particle.velocity.y < 0;
    if (particle.is_falling) {
        // Alpha is the top byte, so whole multiples of one_alpha leave the other colours alone.
        // The minimum keeps the subtraction from wrapping below zero. From its 200 at the start,
        // alpha reaches 0 after 100 steps.
        sprite.colour -= std::min(sprite.colour / one_alpha, alpha_step) * one_alpha;
        if (sprite.colour < one_alpha) {
            sprite.half_width = 0;
        }
    }
}

void move_burst(FireSpellCharge& effect, const Vec3& centre) {
    constexpr Number step{0x1FD06C, 0.016666668};
    // All sprites are set up anew, even if an earlier burst is still flying. They stay at the
    // centre for this draw and move from the next one on.
    if (effect.burst_is_due) {
        for_each_particle(effect.burst_sprites, effect.burst_particles,
                          [&](Sprite& sprite, FireBurstParticle& particle) { begin_burst(sprite, particle, centre); });
        effect.burst_timer = 0;
        effect.burst_is_due = false;
        return;
    }
    // Doubling undoes the halving in the burst command: a command value of 1 gives a rate of 0.5,
    // and the sprites fly in real time.
    effect.burst_timer += effect.rate * *effect_frame_time * 2;
    // Fixed steps make the flight independent of the frame rate. A frame of 0.02 seconds from a
    // timer of 0 takes two steps and leaves about -0.013, which the next frame has to make up
    // first.
    while (effect.burst_timer > 0 && effect_geometry_count_live(effect.burst_sprites) > 0) {
        effect.burst_timer -= step;
        for_each_particle(effect.burst_sprites, effect.burst_particles, fly);
    }
}

void shine(FireSpellCharge& effect) {
    // Holding keeps this full strength. A stop a quarter of the way through shines at 0.75, and a
    // burst gives no light.
    f64 strength = 1;
    if (effect.state == EffectState::bursting) {
        strength = 0;
    } else if (effect.state == EffectState::running) {
        strength = effect.progress;
    } else if (effect.state == EffectState::stopping) {
        strength = 1 - effect.progress;
    }
    effect_light_set(effect.light, {0, 0, 1, 0}, strength * effect_light_reach);
}

/// The fire reddens when it is nearly charged.
void colour_particles(FireSpellCharge& effect) {
    constexpr Number reddening_begin{0x1FAC2C, 0.8}, dim{0x1FABE4, 0.2};
    constexpr f64 slope = 5;
    if (effect.state == EffectState::running) {
        // Nothing is added up to a progress of 0.8. At 0.9 red is 0.1 * 5 * 0.8 + 0.2 = 0.6, and
        // at 1 it reaches 1. Other states keep the last colour.
        const f64 reddening = std::max(effect.progress - reddening_begin, 0.0) * slope * reddening_begin;
        effect.particle_colour = {reddening + dim, dim, dim, 1};
    }
}

void draw_ray(const FireSpellCharge& effect, const FireRay& ray, const Vec3& centre, const PrimitiveRun& run) {
    constexpr Number blue_begin{0x1FB5EC, 0.4};
    // Blue does not fade in: it is 0 up to a progress of 0.4 and then jumps to the progress
    // itself.
    const f64 blue = effect.progress > blue_begin ? effect.progress : 0;
    const int segment_count = effect.ray_point_count - 1;
    const auto corner = [&](int segment, int side) -> BatchVertex {
        const f64 along = static_cast<f64>(segment) / segment_count, left = 1 - along;
        // The width is an angle that shrinks to 0 at the ray's end, and at its begin the distance
        // is 0, so both ends are points. Halfway along a ray of length 40, half the width is 0.1
        // radians at distance 20, about 2 units.
        const f64 angle = ray.angle + ray.curl * along + side * left * ray.half_width;
        const f64 distance = ray.length * along;
        const Vec4& colour = effect.ray_colour;
        return {centre + Vec3{distance * math_sine(angle), distance * math_cosine(angle), 0},
                effect_colour(colour.x, colour.y, blue * left * colour.z, 1),
                {side > 0 ? 1 : 0, ray.scroll + along}};
    };
    for (int i = 0; i < segment_count; ++i) {
        run.add_quad(corner(i, -1), corner(i + 1, -1), corner(i + 1, 1), corner(i, 1));
    }
}

void draw_rays(FireSpellCharge& effect, const Vec3& centre) {
    // These three objects last until the end of the function, so that all quads of the rays are
    // added while they exist. The centre has to be in camera space already; the rays lie flat in
    // its plane.
    const CameraSpace space;
    const CurrentMaterial material(effect.ray_material);
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (const FireRay& ray : items(effect.rays, effect.ray_count)) {
        draw_ray(effect, ray, centre, run);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00119D20, fire_spell_charge_draw);
void fire_spell_charge_draw(Ptr<FireSpellCharge> effect, const Mat4& matrix, bool draw_now) {
    if (effect->state == EffectState::idle) {
        return;
    }
    // Nothing moves in the call that merely queues the effect; the particles are stepped when it
    // is really drawn.
    if (!draw_now) {
        draw_list_add(effect, matrix);
        return;
    }
    const Vec3& place = matrix.translation();
    // A mirrored view neither moves nor shows the burst, so that its timer does not run on for a
    // second view.
    const bool bursts = effect->state == EffectState::bursting && !*scene_is_mirrored;
    // An effect that is off loses its burst and rays in the picture, but its particles are still
    // drawn and everything still moves.
    const bool is_off = effect_object_is_off(effect);
    move_particles(*effect, place);
    if (bursts) {
        move_burst(*effect, place);
    }
    shine(*effect);
    colour_particles(*effect);

    // The sprites hold positions in the world, so the matrix of the effect must not be applied
    // again.
    render_set_world(identity);
    render_reset_draw_state();
    if (bursts && !is_off) {
        sprites_draw(effect->burst_material, effect->burst_sprites);
    }
    sprites_draw(effect->particle_material, *scene_is_mirrored ? effect->mirrored_particles : effect->particles);
    if (!is_off && effect->shows_rays == 1 && effect->state == EffectState::running) {
        draw_rays(*effect, CameraSpace::of(place));
    }
}

}  // namespace title
