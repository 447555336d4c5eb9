// Lets dust drift upwards around the place where it is drawn.
#pragma once

#include "guest/guest.h"
#include "title/effects/scenery/sprite_box.h"
#include "title/records.h"

namespace title {

struct RisingDust : SpriteBoxEffect {
    f32 rise_factor;  // 1
    u8 unknown_344[8];
};
static_assert(sizeof(RisingDust) == 352);

/// Creates an effect with 250 sprites spread at random in a box and returns it.
Ptr<RisingDust> rising_dust_create(Ptr<char> name);

/// Destroy callback: frees the sprites, the vertex record and the texture.
void rising_dust_destroy(Ptr<RisingDust> effect);

/// Draw callback: enters the effect in the module's queue of four, or when called back moves its sprites through the
/// box and draws them.
void rising_dust_draw(Ptr<RisingDust> effect, const Mat4& matrix, bool draw_now);

/// Draws the up to four queued effects of the class and empties the queue.
void rising_dust_draw_queued();

inline constexpr Ptr<u32> rising_dust_node_type{0x3515E0};

inline constexpr Ptr<u32> queued_dust_count{0x351704};  // 0 to 4

}  // namespace title
