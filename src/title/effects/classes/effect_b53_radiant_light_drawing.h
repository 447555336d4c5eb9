// Draws effect B53, a radiant light, and moves its sprites.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: does nothing while idle; else queues the effect, or when called back moves puffs and sparks and draws
/// all layers.
inline constexpr Original<void(Ptr<EffectB53> effect, const Mat4& matrix, bool draw_now)> effect_b53_draw{0x00120910};

}  // namespace title
