// Scatters nineteen flames over the ground around a place.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_list.h"
#include "title/records.h"

namespace title {

struct GroundFlames : EffectObject {
    u32 sprites_are_local;   // until the first draw moves the sprites of the child to their place in the world
    u32 sprite_bound;        // 20; the child gets one sprite less
    Ptr<TorchFlames> child;  // owned; shows the sprites
    u8 unknown_252[4];
};
static_assert(sizeof(GroundFlames) == 256);

/// Creates an effect with torch flames as its child and scatters nineteen of them over the ground around it;
/// returns the effect.
Ptr<GroundFlames> ground_flames_create(Ptr<char> name);

/// Destroy callback: destroys the child effect as well.
void ground_flames_destroy(Ptr<GroundFlames> effect);

/// Draw callback: queues the effect, the first time after moving the child's sprites to their place in the world, or
/// when called back draws the child.
void ground_flames_draw(Ptr<GroundFlames> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> ground_flames_node_type{0x3515D0};

}  // namespace title
