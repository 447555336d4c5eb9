// Draws effect B19: its star of rays, falling points and child effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back draws the child, refreshes the light, moves the points and
/// draws points and rays.
inline constexpr Original<void(Ptr<EffectB19> effect, const Mat4& matrix, bool draw_now)> effect_b19_draw{0x00109CC0};

}  // namespace title
