// Draws the shapes that several classes of effects have in common.
#include "title/effects/effect_shapes.h"

#include "title/drawing/primitive_batch.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_particles.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"

namespace title {

// Builds squares and rays in the camera's x-y plane and keeps the state of turning and pulsing
// effects. The draw functions only add vertices to a run that the caller has opened.
// pulsing_rays_create fills in each ray once; pulsing_rays_move then advances the phases each
// frame and changes nothing else but the angle of a ray whose pulse ends.
void turn_on(f32& angle, f64 speed) {
    angle += speed * *effect_frame_time;
    if (angle > effect_full_turn) {
        angle -= effect_full_turn;
    }
}

f32 random_turn_speed(f64 speed) {
    return random_u32() % 2 == 0 ? speed : -speed;
}

void screen_square_draw(const PrimitiveRun& run, const Vec3& centre, f64 half_edge, u32 colour, f64 angle) {
    // Both values already include half_edge, so each corner is just a sum of them. At angle 0 the
    // first corner is (-half_edge, -half_edge); larger angles turn the square from the x axis
    // towards the y axis.
    const f32 sine = half_edge * math_sine(angle), cosine = half_edge * math_cosine(angle);
    run.add_quad({centre + Vec3{sine - cosine, -sine - cosine, 0}, colour, {0, 0}},
                 {centre + Vec3{-sine - cosine, cosine - sine, 0}, colour, {0, 1}},
                 {centre + Vec3{cosine - sine, sine + cosine, 0}, colour, {1, 1}},
                 {centre + Vec3{sine + cosine, sine - cosine, 0}, colour, {1, 0}});
}

void screen_ray_draw(const PrimitiveRun& run, const Vec3& centre, f64 angle, f64 half_width, f64 length, u32 colour,
                     f64 begin) {
    const auto place = [&](f64 distance, f64 direction) {
        return centre + Vec3{distance * math_sine(direction), distance * math_cosine(direction), 0};
    };
    // Only the tip moves with begin. The length still counts from the centre, so begin 2 and
    // length 10 cover the distances 2 to 10.
    run.add({place(begin, angle), colour});
    run.add({place(length, angle - half_width)});
    run.add({place(length, angle + half_width)});
}

void pulsing_rays_create(std::span<PulsingRay> rays, const RayLengths (&lengths)[ray_group_count]) {
    constexpr Number least_speed{0x1FB608, 0.6}, speed_spread{0x1FB5A0, 1.2}, least_width{0x1FAC38, 0.1},
        width_spread{0x1FB5F4, 0.25};
    for (std::size_t i = 0; i < rays.size(); ++i) {
        const RayLengths& length = lengths[ray_group(i)];
        PulsingRay& ray = rays[i];
        // A random phase keeps the rays from pulsing in step.
        ray.phase = random_f32();
        ray.angle = random_f32() * effect_full_turn;
        ray.phase_speed = least_speed + random_f32() * speed_spread;
        ray.length = length.least + random_f32() * length.spread;
        ray.half_width = least_width + random_f32() * width_spread;
    }
}

void pulsing_rays_move(std::span<PulsingRay> rays) {
    constexpr f64 pulses_in_second = 2;
    for (PulsingRay& ray : rays) {
        // At a phase speed of 0.6 a pulse lasts about 0.83 seconds, at 1.8 about 0.28.
        ray.phase += ray.phase_speed * *effect_frame_time * pulses_in_second;
        if (ray.phase > 1) {
            ray.angle = random_f32() * effect_full_turn;
            ray.phase = 0;
        }
    }
}

}  // namespace title
