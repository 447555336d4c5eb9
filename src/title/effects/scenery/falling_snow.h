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

inline constexpr Ptr<u32> falling_snow_node_type{0x351708};
inline constexpr Ptr<u32> falling_snow_users{0x35170C};

inline constexpr Ptr<const f32> snow_box_half_width{0x20C060};
inline constexpr Ptr<const f32> snow_box_width{0x20C064};  // twice snow_box_half_width

inline constexpr Ptr<char> shared_snow_format{0x20C04C};  // of the name of the shared effect
inline constexpr Ptr<char> shared_snow_suffix{0x20C054};  // behind the name of the snow

/// Creates an effect with 2,500 sprites spread at random in a box, takes a reference to the shared one
/// and returns it.
Ptr<FallingSnow> falling_snow_create(Ptr<char> name);

/// Destroy callback: gives back the shared effect, the sprites, the vertex record and the texture.
void falling_snow_destroy(Ptr<FallingSnow> effect);

/// Draw callback: queues the effect, or when called back lets the sprites fall and drift through the box and draws
/// them.
void falling_snow_draw(Ptr<FallingSnow> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
