// Shapes that several classes of effects are drawn with: rings, upright bands and rays.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/drawing/primitive_batch.h"
#include "title/effects/effect_particles.h"
#include "title/maths/scalar_math.h"

namespace title {

/// Moves a value on that begins again at the end of its cycle.
inline void cycle_advance(f32& value, f64 step, f64 cycle = 1) {
    value += step;
    if (value > cycle) {
        value -= cycle;
    }
}

/// A place on a level circle around the upright axis.
inline Vec3 ring_point(f64 radius, f64 angle, f64 height = 0) {
    return {radius * math_sine(angle), height, radius * math_cosine(angle)};
}

/// Turns on by a frame, within a full turn.
void turn_on(f32& angle, f64 speed);

/// Gives a speed one of both senses of turning, at random.
f32 random_turn_speed(f64 speed);

/// Adds a square that faces the camera, around a place in the camera's space. The angle turns it on the screen.
void screen_square_draw(const PrimitiveRun& run, const Vec3& centre, f64 half_edge, u32 colour, f64 angle = 0);

/// Adds a ray that leads from a place in the camera's space to an angle on the screen, and is see-through at its end.
/// The angle grows clockwise from the top, and half the width is an angle, too. The ray may begin away from the place.
void screen_ray_draw(const PrimitiveRun& run, const Vec3& centre, f64 angle, f64 half_width, f64 length, u32 colour,
                     f64 begin = 0);

// Rays that pulse at random angles around a place. The first ten have a length and a colour of their own, so have the
// next ten, and all others.

constexpr std::size_t ray_group_count = 3;
inline std::size_t ray_group(std::size_t ray) {
    return ray < 10 ? 0 : ray < 20 ? 1 : 2;
}

/// Lengths from the least one up to that and the spread.
struct RayLengths {
    f64 least;
    f64 spread;
};

void pulsing_rays_create(std::span<PulsingRay> rays, const RayLengths (&lengths)[ray_group_count]);

/// Moves the pulses on by a frame. A ray whose pulse is over begins again at another angle.
void pulsing_rays_move(std::span<PulsingRay> rays);

inline constexpr Number band_step{0x20C264, 0.31415927};  // a 20th of a full turn, in radians

}  // namespace title
