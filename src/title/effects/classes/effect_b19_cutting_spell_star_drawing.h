// Draws effect B19: its star of rays, falling points and child effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void effect_b19_draw(Ptr<EffectB19> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
