// Draws the cutting spell's star of rays, falling points and child effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void cutting_spell_star_draw(Ptr<CuttingSpellStar> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
