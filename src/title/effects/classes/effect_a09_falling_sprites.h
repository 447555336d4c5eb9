// Fills a box around the place where it is drawn with 2,500 falling and drifting sprites.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/sprite_box.h"
#include "title/records.h"

namespace title {

/// Effect of class A09. Fills a box around the place where it is drawn with 2,500 falling and drifting sprites.
struct EffectA09 : SpriteBoxEffect {
    f32 fall_factor;                  // 1
    f32 drift_factor;                 // 1; how far the sprites follow drift
    Ptr<EffectObject> shared_effect;  // the one of class A10, counted
};
static_assert(sizeof(EffectA09) == 352);

inline constexpr Ptr<u32> effect_a09_node_type{0x351708};  // node type
inline constexpr Ptr<u32> effect_a09_users{0x35170C};

inline constexpr Ptr<const f32> falling_sprite_box_half_width{0x20C060};
inline constexpr Ptr<const f32> falling_sprite_box_width{0x20C064};  // twice falling_sprite_box_half_width

inline constexpr Ptr<char> shared_effect_format{0x20C04C};  // of the name of the shared A10 effect
inline constexpr Ptr<char> shared_effect_suffix{0x20C054};  // behind the name of the A09 effect

/// Creates an effect with 2,500 sprites spread at random in a box, takes a reference to the shared A10 effect and
/// returns it.
Ptr<EffectA09> effect_a09_create(Ptr<char> name);

/// Destroy callback: gives back the shared A10 effect, the sprites, the vertex record and the texture.
void effect_a09_destroy(Ptr<EffectA09> effect);

/// Draw callback: queues the effect, or when called back lets the sprites fall and drift through the box and draws
/// them.
void effect_a09_draw(Ptr<EffectA09> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
