// Lets sprites rise on a ring, fade towards the top and begin again below.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> warm_rising_ring_node_type{0x3545A0};
inline constexpr Ptr<u32> warm_rising_ring_users{0x3545A4};

inline constexpr Ptr<const f32> warm_sprite_green{0x20C73C};  // 0 to 255

void warm_rising_ring_draw(Ptr<SpriteEffect> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
