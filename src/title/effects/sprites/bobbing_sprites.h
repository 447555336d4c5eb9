// Lets ten sprites fly out of a place and bob up and down until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct BobbingSprites : SpriteEffect {
    Ptr<Vec3> goals;      // to which the sprites fly, from the place of the effect; owned
    Ptr<f32> speeds;      // of the sprites, 1 to 2; owned
    Ptr<f32> bob_phases;  // of the sprites, 0 to 1; below 0 until the sprite has arrived; owned
    u8 unknown_412[4];
};
static_assert(sizeof(BobbingSprites) == 416);

void bobbing_sprites_destroy(Ptr<BobbingSprites> effect);
void bobbing_sprites_draw(Ptr<BobbingSprites> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> bobbing_sprites_node_type{0x354538};

}  // namespace title
