// Draws effect B74, a glow from which particles fall.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back moves and draws the particle set of this pass and the glow.
inline constexpr Original<void(Ptr<EffectB74> effect, const Mat4& matrix, bool draw_now)> effect_b74_draw{0x0012E5B0};

}  // namespace title
