// Lets dust drift upwards around the place where it is drawn.
#pragma once

#include "guest/guest.h"
#include "title/effects/scenery/sprite_box.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

struct RisingDust : SpriteBoxEffect {
    f32 rise_factor;  // 1
    u8 unknown_344[8];
};
static_assert(sizeof(RisingDust) == 352);

inline constexpr Ptr<u32> rising_dust_node_type{0x3515E0};

/// 4 entries; world matrices of queued_dust.
inline constexpr Ptr<Mat4> queued_dust_matrices{0x3515F0};

inline constexpr Ptr<Ptr<EffectObject>> queued_dust{held<0x3516F0, 4>};
inline constexpr Ptr<u32> rising_dust_users{0x351700};
inline constexpr Ptr<u32> queued_dust_count{0x351704};  // 0 to 4

inline constexpr Ptr<const f32> dust_box_scale{0x20C048};  // 1 / half the width of the box

inline constexpr Ptr<char> dust_texture_name{0x20C030};  // of the rising dust and the falling snow

/// Creates an effect with 250 sprites spread at random in a box and returns it.
Ptr<RisingDust> rising_dust_create(Ptr<char> name);

/// Destroy callback: frees the sprites, the vertex record and the texture.
void rising_dust_destroy(Ptr<RisingDust> effect);

/// Draw callback: enters the effect in the module's queue of four, or when called back moves its sprites through the
/// box and draws them.
void rising_dust_draw(Ptr<RisingDust> effect, const Mat4& matrix, bool draw_now);

/// Draws the up to four queued effects of the class and empties the queue.
void rising_dust_draw_queued();

}  // namespace title
