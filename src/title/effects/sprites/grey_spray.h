// Sprays fifty grey sprites in all directions, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_particles.h"
#include "title/records.h"

namespace title {

/// The grey and the wide spray, which differ in their measures.
struct SprayEffect : SpriteEffect {
    Ptr<FlyingSprite> courses;  // one for each sprite; owned
    u8 unknown_404[12];
};
static_assert(sizeof(SprayEffect) == 416);

struct Spray {
    f64 first_progress;  // with which it begins
    f64 sprite_size;
    Vec3 reach;  // of the sprites in the end
};

/// Create, start and draw the effects of both classes.
Ptr<SprayEffect> spray_create(Ptr<char> name, Ptr<u32> node_type);
void spray_start(SprayEffect& effect, const Spray& spray, f32 rate);
void spray_draw(Ptr<SprayEffect> effect, const Mat4& matrix, bool draw_now, const Spray& spray);

void grey_spray_draw(Ptr<SprayEffect> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> grey_spray_node_type{0x353754};

}  // namespace title
