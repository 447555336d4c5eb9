// Particles that several classes of effects have in common.
#pragma once

#include "guest/guest.h"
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

/// Ray or wedge that pulses at its angle on the screen.
struct PulsingRay {
    f32 phase;  // of its pulse, 0 to 1; at the end it gets a new angle
    f32 phase_speed;
    f32 angle;  // on the screen; radians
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

}  // namespace title
