// Lets ten sprites swell up and vanish inside a small ball.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct SwellingSprites : SpriteEffect {
    Ptr<f32> clocks;  // one for each sprite, which swells and shrinks while its clock runs from 0 to 1; owned
    u8 unknown_404[12];
};
static_assert(sizeof(SwellingSprites) == 416);

void swelling_sprites_draw(Ptr<SwellingSprites> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> swelling_sprites_node_type{0x3526C8};

inline constexpr Text swelling_sprite_texture_name{0x20C208, "swelling.tga"};  // also of the wide rising ring

}  // namespace title
