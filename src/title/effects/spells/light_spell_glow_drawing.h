// Draws the light spell's glow and moves its sprites.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Also moves all but the rays.
void light_spell_glow_draw(Ptr<LightSpellGlow> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
