// Lets 250 sprites drift upwards in a box around the place where it is drawn.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

/// Effect of class A08. Lets 250 sprites drift upwards in a box around the place where it is drawn.
struct EffectA08 : EffectObject {
    Ptr<ResourceRecord> texture;
    MaterialBlock material;         // gets its texture at each draw
    u32 sprite_count;               // 250
    Ptr<Sprite> sprites;            // in the world; owned
    Ptr<BufferRecord> sprite_list;  // owned
    f32 rise_factor;                // 1
    u8 unknown_344[8];
};
static_assert(sizeof(EffectA08) == 352);

inline constexpr Ptr<u32> effect_a08_node_type{0x3515E0};

/// 4 entries; world matrices of queued_effects_a08.
inline constexpr Ptr<Mat4> queued_effect_a08_matrices{0x3515F0};

inline constexpr Ptr<Ptr<EffectObject>> queued_effects_a08{0x3516F0};  // 4 entries
inline constexpr Ptr<u32> effect_a08_users{0x351700};
inline constexpr Ptr<u32> queued_effect_a08_count{0x351704};  // 0 to 4

inline constexpr Ptr<const f32> drifting_sprite_box_scale{0x20C048};  // 1 / shared_number_204E58

inline constexpr Ptr<char> drifting_sprite_texture_name{0x20C030};  // of the classes A08 and A09

/// Creates an effect with 250 sprites spread at random in a box and returns it.
inline constexpr Original<Ptr<EffectA08>(Ptr<char> name)> effect_a08_create{0x000F8B60};

/// Destroy callback: frees the sprites, the vertex record and the texture.
inline constexpr Original<void(Ptr<EffectA08> effect)> effect_a08_destroy{0x000F8D60};

/// Draw callback: enters the effect in the module's queue of four, or when called back moves its sprites through the
/// box and draws them.
inline constexpr Original<void(Ptr<EffectA08> effect, const Mat4& matrix, bool draw_now)> effect_a08_draw{0x000F8DA0};

/// Draws the up to four queued effects of the class and empties the queue.
inline constexpr Original<void()> effect_a08_draw_queued{0x000F9270};

}  // namespace title
