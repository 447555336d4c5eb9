// Draws the turning ribbons of effect B64 and the trail that it leaves behind.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back draws its turning ribbons and keeps and draws its trail.
inline constexpr Original<void(Ptr<EffectB64> effect, const Mat4& matrix, bool draw_now)> effect_b64_draw{0x001269C0};

}  // namespace title
