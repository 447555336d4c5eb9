// Rays of light that stand on the four edges of a square, lean outwards and pulse.
#pragma once

#include <array>

#include "guest/guest.h"
#include "title/drawing/primitive_batch.h"
#include "title/records.h"

namespace title {

/// Pulses of an effect. Each moves several rays.
struct RayPulses {
    f32 phases[10];  // 0 to 1
    f32 speeds[10];  // phases in a second
};
static_assert(sizeof(RayPulses) == 80);

void ray_pulses_create(RayPulses& pulses);
void ray_pulses_move(RayPulses& pulses);

/// How high a pulse is, 0 to 1.
f64 ray_pulse_height(const RayPulses& pulses, u32 pulse);

/// A ray between two places on an edge.
struct EdgeRay {
    Vec3 feet[2];
    Vec3 tops[2];  // where it is at its highest
    u32 pulse;
};
using EdgeRays = std::array<EdgeRay, 80>;

struct EdgeRayShape {
    f64 edge_height;  // at the two edges to the left and right; in between it falls to 0
    f64 least_lean;   // how much farther out than its feet a ray ends
    f64 lean_spread;
    f64 least_height;
    f64 height_spread;
};

/// Makes random rays on the edges of a square that measures 2.
void edge_rays_create(EdgeRays& rays, const EdgeRayShape& shape);
void edge_rays_draw(const EdgeRays& rays, const RayPulses& pulses, f64 strength, const PrimitiveRun& run);

}  // namespace title
