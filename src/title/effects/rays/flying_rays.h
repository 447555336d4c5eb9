// Lets fifteen rays fly apart with a burst of particles, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct FlyingRays : MaterialEffect {
    Ptr<FlyingRay> rays;   // owned
    s32 ray_count;         // 15
    u32 burst_is_due;      // the next draw asks for a particle burst at its place
    u32 takes_new_centre;  // the next draw takes its place as the centre
    Vec3 world_centre;     // of the star, in the world
    u8 unknown_408[8];
};
static_assert(sizeof(FlyingRays) == 416);

struct FlyingRay {
    f32 inner_radius;  // at a progress of 0.9; it grows evenly from 0.1 of it
    f32 length;
    f32 angle;  // on the screen, from straight up; radians
    f32 width;  // an angle; radians
};
static_assert(sizeof(FlyingRay) == 16);

void flying_rays_draw(Ptr<FlyingRays> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> flying_rays_node_type{0x354520};

}  // namespace title
