// Lets the sprites of effects appear, move and vanish, and has the particles that several classes have in common.
//
// A particle is what a class keeps for each of an effect's sprites besides its place, colour and size.
#pragma once

#include "guest/guest.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Particle that shrinks where it appeared.
struct FadingParticle {
    f32 age;   // 0 to 1
    f32 size;  // at the start
};
static_assert(sizeof(FadingParticle) == 8);

/// Spark that falls and shrinks.
struct FallingSpark {
    f32 age;        // 0 to 1
    f32 size;       // at the start
    f32 fall_time;  // seconds
};
static_assert(sizeof(FallingSpark) == 12);

/// Sprite that flies straight out of its effect.
struct FlyingSprite {
    Vec3 direction;  // in which the sprite flies; unit length
    u8 unknown_12[4];
    f32 size;  // 0 before the first start
};
static_assert(sizeof(FlyingSprite) == 20);

/// Ray or wedge that pulses at its angle on the screen; see effect_shapes.h.
struct PulsingRay {
    f32 phase;        // of its pulse, 0 to 1; at the end it gets a new angle
    f32 phase_speed;  // half of it, in a second
    f32 angle;        // on the screen; radians
    u8 unknown_12[4];
    f32 half_width;  // an angle; radians
    f32 length;
};
static_assert(sizeof(PulsingRay) == 24);

/// Particle that a flying effect leaves behind.
struct TrailParticle {
    f32 age;     // 0 to 1
    f32 size;    // at the start
    f32 spread;  // of its start along the third axis of the effect; always 0
};
static_assert(sizeof(TrailParticle) == 12);

/// Creates an effect's sprites with a particle for each; there are none when there is no memory.
template <class Particle>
void particles_create(EffectGeometry& sprites, Ptr<Particle>& particles, u32 count, u32 flags = 0) {
    effect_geometry_create(sprites, count, flags);
    sprites.sprite_count = effect_records_create(particles, sprites.sprite_count);
}

/// Calls the function for each sprite and its particle.
template <class Particle, class Function>
void for_each_particle(EffectGeometry& sprites, Ptr<Particle> particles, Function&& function) {
    Particle* particle = particles.get();
    for (Sprite& sprite : sprites) {
        function(sprite, *particle++);
    }
}

/// Lets so many free sprites begin, and moves those that are on their way.
template <class Particle, class Begin, class Move>
void particles_step(EffectGeometry& sprites, Ptr<Particle> particles, int new_particles, Begin&& begin, Move&& move) {
    for_each_particle(sprites, particles, [&](Sprite& sprite, Particle& particle) {
        if (!sprite.is_free()) {
            move(sprite, particle);
        } else if (new_particles > 0) {
            begin(sprite, particle);
            --new_particles;
        }
    });
}

/// The age at which a particle begins that the console shows as it is then for so many of its pictures. With more
/// pictures in a second it is below 0, and the particle counts as new until it gets there.
f64 particle_new_age(f64 pictures, f64 lives_in_second);

/// Lets a particle age. Above 1 its sprite is free again.
void particle_age(Sprite& sprite, f32& age, f64 step);

/// Lets a particle age, darken and shrink to half its size.
void particle_darken(Sprite& sprite, f32& age, f32 size, const Vec4& colour, f64 step);

/// Lets a particle appear in any direction from a place.
void fading_particle_begin(Sprite& sprite, FadingParticle& particle, const Vec3& place, f64 distance, f64 size,
                           const Vec4& colour);

inline constexpr Number spark_spread{0x1FAC6C, 10};

/// Lets a spark appear near a place: somewhere in a box that begins `half_edge` before it.
void falling_spark_begin(Sprite& sprite, FallingSpark& spark, const Vec3& place, const Vec4& colour, f64 half_edge = 5,
                         f64 edge = spark_spread);

/// Lets a spark fall ever faster, flicker and shrink.
void falling_spark_move(Sprite& sprite, FallingSpark& spark, const Vec4& colour, f64 fall, f64 lives_in_second = 1);

/// 1, or -1 while a mirror shows the scene: there particles that rise sink. In the duels of beams they never do.
f32 mirrored_rise();

/// A direction in space, of length 1.
Vec3 random_direction();

/// A place in a cube around another one.
Vec3 random_place_near(const Vec3& place, f64 half_edge, f64 edge);

}  // namespace title
