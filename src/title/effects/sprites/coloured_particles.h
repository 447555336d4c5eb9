// Throws up fifty coloured particles that come to rest, spread and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct ColouredParticles : SpriteEffect {
    Ptr<ColouredParticle> particles;  // one for each sprite; owned
    s32 finished_rise;                // state of the last rise that came to its end: 1 or 2; 0: none yet
    u8 unknown_408[8];
};
static_assert(sizeof(ColouredParticles) == 416);

/// Particle that flies to its place and rests there.
struct ColouredParticle {
    Vec3 offset;  // from the effect to the place where it comes to rest
    Vec4 colour;  // red, green, blue, alpha
    f32 age;      // 0 to 1, in seconds
    f32 delay;    // progress at which it appears
};
static_assert(sizeof(ColouredParticle) == 36);

void coloured_particles_command(Ptr<ColouredParticles> effect, EffectCommand command, f32 value);
void coloured_particles_draw(Ptr<ColouredParticles> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> coloured_particles_node_type{0x353908};

}  // namespace title
