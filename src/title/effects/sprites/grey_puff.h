// Shows a puff of thirty grey sprites, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct GreyPuff : SpriteEffect {
    Ptr<PuffParticle> particles;  // one for each sprite; owned
    f32 start_half_width;         // of the line on which the sprites start; nobody sets it, so it is 0
    u8 unknown_408[8];
};
static_assert(sizeof(GreyPuff) == 416);

/// Course of a sprite.
struct PuffParticle {
    f32 age;  // 0 to 1
    f32 size;
    Vec3 velocity;  // distance in a second
    f32 pace;       // factor of growing, sinking and ageing
};
static_assert(sizeof(PuffParticle) == 24);

void grey_puff_draw(Ptr<GreyPuff> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> grey_puff_node_type{0x3544B4};

}  // namespace title
