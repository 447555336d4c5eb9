// Lets 250 sprites drift upwards in a box around the place where it is drawn.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/sprite_box.h"
#include "title/records.h"

namespace title {

/// Effect of class A08. Lets 250 sprites drift upwards in a box around the place where it is drawn.
struct EffectA08 : SpriteBoxEffect {
    f32 rise_factor;  // 1
    u8 unknown_344[8];
};
static_assert(sizeof(EffectA08) == 352);

inline constexpr Ptr<u32> effect_a08_node_type{0x3515E0};

/// 4 entries; world matrices of queued_effects_a08.
inline constexpr Ptr<Mat4> queued_effect_a08_matrices{0x3515F0};

inline constexpr Ptr<Ptr<EffectObject>> queued_effects_a08{0x3516F0};  // 4 entries
inline constexpr Ptr<u32> effect_a08_users{0x351700};
inline constexpr Ptr<u32> queued_effect_a08_count{0x351704};  // 0 to 4

inline constexpr Ptr<const f32> drifting_sprite_box_scale{0x20C048};  // 1 / half the width of the box

inline constexpr Ptr<char> drifting_sprite_texture_name{0x20C030};  // of the classes A08 and A09

/// Creates an effect with 250 sprites spread at random in a box and returns it.
Ptr<EffectA08> effect_a08_create(Ptr<char> name);

/// Destroy callback: frees the sprites, the vertex record and the texture.
void effect_a08_destroy(Ptr<EffectA08> effect);

/// Draw callback: enters the effect in the module's queue of four, or when called back moves its sprites through the
/// box and draws them.
void effect_a08_draw(Ptr<EffectA08> effect, const Mat4& matrix, bool draw_now);

/// Draws the up to four queued effects of the class and empties the queue.
void effect_a08_draw_queued();

}  // namespace title
