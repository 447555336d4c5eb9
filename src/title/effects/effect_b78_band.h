// Draws the wavering band towards its target and lets its lights flicker.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back draws the wavering band to the target and the glows on the
/// characters.
inline constexpr Original<void(Ptr<EffectB78> effect, const Mat4& matrix, bool draw_now)> effect_b78_draw{0x00131310};

}  // namespace title
