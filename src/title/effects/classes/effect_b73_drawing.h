// Draws effect B73, a ribbon that climbs round its place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back draws the ribbon and the shape below it.
inline constexpr Original<void(Ptr<EffectB73> effect, const Mat4& matrix, bool draw_now)> effect_b73_draw{0x0012D3A0};

}  // namespace title
