// Throws fifty sprites up that fall back and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct FallingBackSprites : MaterialEffect {
    u32 burst_is_due;  // the next draw throws all sprites up again
    EffectGeometry sprites;
    Ptr<ThrownSprite> particles;  // one for each sprite; owned
    u8 unknown_408[8];
};
static_assert(sizeof(FallingBackSprites) == 416);

/// Flight of a sprite.
struct ThrownSprite {
    Vec3 velocity;  // distance in a second
    b8 is_falling;  // past the top of its way
    f32 start_height;
    f32 top_height;
};
static_assert(sizeof(ThrownSprite) == 24);

void falling_back_sprites_draw(Ptr<FallingBackSprites> effect, const Mat4& matrix, bool draw_now);
void falling_back_sprites_destroy(Ptr<FallingBackSprites> effect);

inline constexpr Ptr<u32> falling_back_sprites_node_type{0x353978};

}  // namespace title
