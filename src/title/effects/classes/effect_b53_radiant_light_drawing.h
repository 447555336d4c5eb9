// Draws effect B53, a radiant light, and moves its sprites.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Also moves all but the rays.
void effect_b53_draw(Ptr<EffectB53> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
