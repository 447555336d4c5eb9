// Lets fifty sprites fly out of a place, spread and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct SpreadingSprites : SpriteEffect {
    Ptr<Vec3> goals;  // to which the sprites fly, from the place of the effect; owned
    Ptr<f32> speeds;  // of the sprites, 1 to 2; owned
    u8 unknown_408[8];
};
static_assert(sizeof(SpreadingSprites) == 416);

void spreading_sprites_destroy(Ptr<SpreadingSprites> effect);
void spreading_sprites_draw(Ptr<SpreadingSprites> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> spreading_sprites_node_type{0x354530};

}  // namespace title
