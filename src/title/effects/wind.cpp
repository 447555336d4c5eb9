// What drifts together, as dust or mist does, takes its way from here.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/wind.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/maths/random_numbers.h"

namespace title {

GUEST_FUNCTION(sub_000E4F70, wind_init);
void wind_init() {
    *wind_direction = normalised(Vec3{1, 0.5f, 1});
    *wind_strength = 0.5f;
}

/// For images without the game's own code, which alone knows how far the drift may change at a time.
static void wander() {
    constexpr Number least_strength{0x1FABE4, 0.2}, greatest_strength{0x1FAC2C, 0.8};
    constexpr f64 greatest_change = 0.02;
    const auto change = [] { return static_cast<f32>((2 * random_f32() - 1) * greatest_change); };
    *wind_strength = std::clamp<f32>(*wind_strength + change(), least_strength, greatest_strength);
    const Vec3 changed = *wind_direction + Vec3{change(), change(), change()};
    *wind_direction = normalised(Vec3{changed.x, std::clamp(changed.y, 0.0f, 0.5f), changed.z});
    *wind_velocity = *wind_direction * *wind_strength;
}
GUEST_SUBSTITUTE(sub_000E4FC0, wander);

}  // namespace title
