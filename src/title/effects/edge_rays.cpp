// All effects of a class share their rays, and only pulse by themselves.
#include "title/effects/edge_rays.h"

#include <algorithm>
#include <cmath>

#include "title/drawing/primitive_batch.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/maths/angles.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"

namespace title {

void ray_pulses_create(RayPulses& pulses) {
    for (std::size_t i = 0; i < std::size(pulses.phases); ++i) {
        pulses.phases[i] = random_f32();
        // Speeds lie between 0.5 and 1, so a pulse takes one to two seconds.
        pulses.speeds[i] = (random_f32() + 1) / 2;
    }
}

void ray_pulses_move(RayPulses& pulses) {
    for (std::size_t i = 0; i < std::size(pulses.phases); ++i) {
        pulses.phases[i] += pulses.speeds[i] * *effect_frame_time;
        if (pulses.phases[i] > 1) {
            // Taking 1 off instead of setting 0 keeps the overshoot: 1.02 goes on at 0.02. The
            // height is 0 at both ends of a phase, so the wrap does not show.
            pulses.phases[i] -= 1;
        }
    }
}

f64 ray_pulse_height(const RayPulses& pulses, u32 pulse) {
    return math_sine(pulses.phases[pulse] * effect_half_turn);
}

/// A place on one of the four edges, from 0 to 1 along it.
static Vec3 place_on_edge(std::size_t edge, f64 along, f64 edge_height) {
    const f32 side = along * 2 - 1;
    // The edges follow one another round the square, each beginning at the corner where the last
    // one ended.
    const Vec3 places[] = {{-1, 0, side}, {side, 0, 1}, {1, 0, -side}, {-side, 0, -1}};
    const Vec3& place = places[edge];
    // At x = -1 and 1 the foot has the full edge height. Along the other two edges it sinks to 0
    // in the middle, so the heights agree at the corners.
    return {place.x, std::fabs(place.x) * edge_height, place.z};
}

void edge_rays_create(EdgeRays& rays, const EdgeRayShape& shape) {
    for (std::size_t i = 0; i < rays.size(); ++i) {
        // With 80 rays each edge gets 20, so ray 45 stands on edge 2. The number of rays has to
        // stay a multiple of 4, or the index would run past the four edges.
        const std::size_t edge = i / (rays.size() / 4);
        EdgeRay& ray = rays[i];
        // The second foot lies up to half an edge to either side of the first and is held on the
        // edge: 0.9 + 0.8 - 0.5 becomes 1.
        const f64 begin = random_f32(), end = std::clamp(begin + random_f32() - 0.5, 0.0, 1.0);
        ray.feet[0] = place_on_edge(edge, begin, shape.edge_height);
        ray.feet[1] = place_on_edge(edge, end, shape.edge_height);
        // Both tops of a ray share one lean but get heights of their own. A lean of 1 stands
        // upright, and 1.5 takes a foot at x = -1 to a top at x = -1.5.
        const f64 lean = shape.least_lean + (shape.lean_spread != 0 ? random_f32() * shape.lean_spread : 0);
        for (const int side : {0, 1}) {
            const Vec3& foot = ray.feet[side];
            const f64 height = shape.least_height + random_f32() * shape.height_spread;
            ray.tops[side] = {foot.x * lean, foot.y + height, foot.z * lean};
        }
        // Taking the remainder by the number of phases keeps the index valid for ray_pulse_height.
        ray.pulse = random_u32() % std::size(RayPulses{}.phases);
    }
}

void edge_rays_draw(const EdgeRays& rays, const RayPulses& pulses, f64 strength, const PrimitiveRun& run) {
    const u32 foot_colour = effect_colour(0.5, 0.5, 0.5, 1), top_colour = effect_colour(0, 0, 0, 0);
    for (const EdgeRay& ray : rays) {
        // The shared rays stay unchanged; only the tops are moved for drawing. At height 0 they
        // lie on the feet and the ray has no area.
        const f32 height = ray_pulse_height(pulses, ray.pulse) * strength;
        const auto top = [&](int side) { return interpolate(ray.feet[side], ray.tops[side], height); };
        run.add_quad({ray.feet[1], foot_colour}, {top(1), top_colour}, {top(0), top_colour},
                     {ray.feet[0], foot_colour});
    }
}

}  // namespace title
