// Draws effect B43, a ball of sprites with rays, and sets its light.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: does nothing while idle; else queues the effect, or when called back moves and draws sprites and rays
/// and sets the light.
inline constexpr Original<void(Ptr<EffectB43> effect, const Mat4& matrix, bool draw_now)> effect_b43_draw{0x00119D20};

}  // namespace title
