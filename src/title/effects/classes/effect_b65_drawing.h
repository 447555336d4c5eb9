// Draws the rings and rising particles of effect B65 and gives its light the colour of the level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back sets the light, moves the particles and draws particles and
/// rings.
inline constexpr Original<void(Ptr<EffectB65> effect, const Mat4& matrix, bool draw_now)> effect_b65_draw{0x00127E00};

}  // namespace title
