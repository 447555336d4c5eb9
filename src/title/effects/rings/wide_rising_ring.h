// Lets 150 sprites rise on a ring and fade towards the top.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

void wide_rising_ring_draw(Ptr<SpriteEffect> effect, const Mat4& matrix, bool draw_now);

/// Measures of a ring of sprites that rise and fade towards the top. The warm rising ring has one, too.
struct RisingRing {
    u32 sprite_count;
    f64 radius;
    f64 height;
    f64 least_size;     // half widths go up to twice as much
    f64 bright_height;  // above it the sprites fade
    f64 fading;         // with each unit of height
};

Ptr<SpriteEffect> rising_ring_create(Ptr<char> name, Ptr<u32> node_type, const RisingRing& ring);

/// Moves all sprites on by a frame, and passes each to the function with how bright it is, 0 to 1.
void rising_ring_move(SpriteEffect& effect, const RisingRing& ring, void (*colour)(Sprite& sprite, f64 brightness));
void rising_ring_draw(SpriteEffect& effect, const Mat4& matrix);

inline constexpr Ptr<u32> wide_rising_ring_node_type{0x354518};

}  // namespace title
