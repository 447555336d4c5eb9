// Where the particles of effects begin, and when they end.
#include "title/effects/effect_particles.h"

#include <algorithm>

#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_list.h"
#include "title/maths/random_numbers.h"
#include "title/system/game_state.h"

namespace title {

// Gives new particles a random start, then shrinks them as they age until their sprites are free.
// The begin functions set the age to 0 and fill in the sprite. The per-frame functions draw from
// the age reached so far and then hand it to particle_age, which ends the particle by setting the
// sprite's half width to 0.
Vec3 random_direction() {
    const auto side = [] { return 2 * random_f32() - 1; };
    return normalised(Vec3{side(), side(), side()});
}

// The box starts half_edge below the middle on each axis and is edge long, so it is centred only
// when edge is twice half_edge. With 5 and 10, a middle of 100 gives 95 to 105.
Vec3 random_place_near(const Vec3& place, f64 half_edge, f64 edge) {
    const auto side = [&](f32 middle) { return middle - half_edge + edge * random_f32(); };
    return {side(place.x), side(place.y), side(place.z)};
}

void falling_spark_begin(Sprite& sprite, FallingSpark& spark, const Vec3& place, const Vec4& colour, f64 half_edge,
                         f64 edge) {
    constexpr f64 size_spread = 5;
    spark.age = 0;
    spark.size = 1 + random_f32() * size_spread;
    spark.fall_time = 0;
    sprite.position = random_place_near(place, half_edge, edge);
    sprite.set_size(spark.size);
    sprite.set_colour(colour);
}

// At 1/120 of a second, 2 pictures and 1 life in a second give -1/60, which two steps of 1/120
// bring to 0. Frames of 1/60 or longer give 0.
f64 particle_new_age(f64 pictures, f64 lives_in_second) {
    constexpr f64 console_picture = 1 / 60.0;
    return std::min(*effect_frame_time - console_picture, 0.0) * pictures * lives_in_second;
}

void particle_age(Sprite& sprite, f32& age, f64 step) {
    age += step;
    if (age > 1) {
        sprite.half_width = 0;
    }
}

// At age 0.5 the colour is halved and the size is three quarters. Ageing comes last, as set_size
// would undo the half width of 0 that ends the sprite.
void particle_darken(Sprite& sprite, f32& age, f32 size, const Vec4& colour, f64 step) {
    const f64 light = 1 - age;
    sprite.set_colour(colour.x * light, colour.y * light, colour.z * light, colour.w);
    sprite.set_size((1 - age / 2) * size);
    particle_age(sprite, age, step);
}

void fading_particle_begin(Sprite& sprite, FadingParticle& particle, const Vec3& place, f64 distance, f64 size,
                           const Vec4& colour) {
    particle = {0, static_cast<f32>(size)};
    sprite.position = place + random_direction() * distance;
    sprite.set_size(particle.size);
    sprite.set_colour(colour);
    sprite.turn = random_u32() % 32;
}

void falling_spark_move(Sprite& sprite, FallingSpark& spark, const Vec4& colour, f64 fall, f64 lives_in_second) {
    const f64 seconds = *effect_frame_time;
    // The time grows before the move, so a spark already falls in its first frame.
    spark.fall_time += seconds;
    sprite.position.y -= spark.fall_time * seconds * fall;
    const f64 light = flicker(Ptr<Sprite>::of(sprite));
    sprite.set_colour(light * colour.x, light * colour.y, light * colour.z, colour.w);
    sprite.set_size((1 - spark.age) * spark.size);
    particle_age(sprite, spark.age, seconds * lives_in_second);
}

f32 mirrored_rise() {
    return *scene_is_mirrored && !level_is_beam_duel() ? -1 : 1;
}

}  // namespace title
