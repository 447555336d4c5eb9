// Draws the turning strands of light of effect B50 as ribbons.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back turns the shared strands and draws them as ribbons.
inline constexpr Original<void(Ptr<EffectB50> effect, const Mat4& matrix, bool draw_now)> effect_b50_draw{0x0011DF90};

}  // namespace title
