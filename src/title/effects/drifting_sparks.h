// Sparks that drift away from an effect, spin and darken within a second.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

struct DriftMotion {
    Vec3 direction;   // each part -1 to 1
    f32 age;          // seconds; the spark is gone after one
    f32 spin_speed;   // turns in a second
    f32 spin;         // 0 to 1 turn
    f32 rise_factor;  // of its vertical motion
};
static_assert(sizeof(DriftMotion) == 28);

struct DriftingSparks : EffectGeometry {
    Ptr<DriftMotion> motions;  // one for each sprite; owned
    f32 emission_timer;        // seconds since a spark appeared
};
static_assert(sizeof(DriftingSparks) == 28);

void drifting_sparks_create(DriftingSparks& sparks, u32 count);
void drifting_sparks_destroy(DriftingSparks& sparks);

/// Sends a spark of a size off in a random direction.
void drifting_spark_begin(Sprite& sprite, DriftMotion& motion, const Vec3& place, f64 least_size);
void drifting_spark_move(Sprite& sprite, DriftMotion& motion);

}  // namespace title
