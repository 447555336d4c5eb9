// Where the particles of effects begin, and when they end.
#include "title/effects/effect_particles.h"

#include "title/drawing/sprite_batch.h"
#include "title/maths/random_numbers.h"

namespace title {

Vec3 random_direction() {
    const auto side = [] { return 2 * random_f32() - 1; };
    return normalised(Vec3{side(), side(), side()});
}

Vec3 random_place_near(const Vec3& place, f64 half_edge, f64 edge) {
    const auto side = [&](f32 middle) { return middle - half_edge + edge * random_f32(); };
    return {side(place.x), side(place.y), side(place.z)};
}

void particle_age(Sprite& sprite, f32& age, f64 step) {
    age += step;
    if (age > 1) {
        sprite.half_width = 0;
    }
}

}  // namespace title
