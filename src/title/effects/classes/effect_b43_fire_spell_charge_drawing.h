// Draws effect B43, a ball of sprites with rays, and sets its light.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void effect_b43_draw(Ptr<EffectB43> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
