// Draws effect B69, a glow with a wavering star and sparks, and sets its light.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back moves the sparks, refreshes the light and draws star, sparks
/// and glow.
inline constexpr Original<void(Ptr<EffectB69> effect, const Mat4& matrix, bool draw_now)> effect_b69_draw{0x0012B250};

}  // namespace title
