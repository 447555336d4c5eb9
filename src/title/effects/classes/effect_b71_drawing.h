// Draws effect B71, a cloud of sprites, and the trail behind it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back makes and shrinks the trail sprites and draws trail and core.
inline constexpr Original<void(Ptr<EffectB71> effect, const Mat4& matrix, bool draw_now)> effect_b71_draw{0x0012C310};

}  // namespace title
