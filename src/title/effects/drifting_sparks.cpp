// The sparks of the unlock spell and of the ring from which sparks fall.
#include "title/effects/drifting_sparks.h"

#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_particles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/system/heap.h"

namespace title {

void drifting_sparks_create(DriftingSparks& sparks, u32 count) {
    particles_create(sparks, sparks.motions, count, SpriteFlag::in_world);
}

void drifting_sparks_destroy(DriftingSparks& sparks) {
    // The motions are a block of their own beside the geometry, so they are freed separately.
    heap_free(sparks.motions);
    effect_geometry_destroy(sparks);
}

void drifting_spark_begin(Sprite& sprite, DriftMotion& motion, const Vec3& place, f64 least_size) {
    constexpr f64 grey = 160 / 255.0;
    const auto side = [] { return 2 * random_f32() - 1; };
    // The parts not named here become 0, above all the age, so a sprite that is used again starts
    // a full new life.
    motion = {.direction = {side(), side(), side()}, .rise_factor = mirrored_rise()};
    sprite.position = place;
    sprite.set_size((1 + random_f32()) * least_size);
    sprite.set_colour(grey, grey, grey, 1);
    motion.spin = random_f32();
    motion.spin_speed = side();
}

void drifting_spark_move(Sprite& sprite, DriftMotion& motion) {
    constexpr Number speed{0x1FABD0, 50}, rise_speed{0x1FAC6C, 10}, brightness{0x1FB600, 160}, turn_steps{0x1FB530, 32};
    const f64 seconds = *effect_frame_time;
    const Vec3& way = motion.direction;
    // The vertical way has a speed and a factor of its own. In 0.1 seconds a direction part of 1
    // moves the spark 5 sideways, but only 1 upwards at a rise factor of 1.
    sprite.position +=
        {way.x * seconds * speed, motion.rise_factor * way.y * seconds * rise_speed, way.z * seconds * speed};

    motion.spin += motion.spin_speed * seconds;
    // One step back into the range is enough while a frame turns the spark by less than a whole
    // turn.
    if (motion.spin > 1) {
        motion.spin -= 1;
    } else if (motion.spin < 0) {
        motion.spin += 1;
    }
    // Picks one of 32 turn steps: a spin of 0.5 gives 16. A spin of exactly 1 passes the test
    // above and gives 32, which the remainder brings back to 0.
    sprite.turn = static_cast<u32>(math_floor_to_int(motion.spin * turn_steps)) % 32;

    // The time of this frame is added because the spark is aged only afterwards. At half a second
    // the grey is 80 / 255, half of what it began with.
    const f64 grey = (1 - (motion.age + seconds)) * brightness / 255;
    sprite.set_colour(grey, grey, grey, 1);
    particle_age(sprite, motion.age, seconds);
}

}  // namespace title
