// Lets 2,500 flakes of snow fall and drift around the place where it is drawn.
#pragma once

#include "guest/guest.h"
#include "title/effects/scenery/sprite_box.h"
#include "title/records.h"

namespace title {

struct FallingSnow : SpriteBoxEffect {
    f32 fall_factor;                  // 1
    f32 drift_factor;                 // 1; how far the sprites follow drift
    Ptr<EffectObject> shared_effect;  // the shared snow, counted
};
static_assert(sizeof(FallingSnow) == 352);

/// Creates an effect with 2,500 sprites spread at random in a box, takes a reference to the shared one
/// and returns it.
Ptr<FallingSnow> falling_snow_create(Ptr<char> name);

/// Destroy callback: gives back the shared effect, the sprites, the vertex record and the texture.
void falling_snow_destroy(Ptr<FallingSnow> effect);

/// Draw callback: queues the effect, or when called back lets the sprites fall and drift through the box and draws
/// them.
void falling_snow_draw(Ptr<FallingSnow> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> falling_snow_node_type{0x351708};

}  // namespace title
