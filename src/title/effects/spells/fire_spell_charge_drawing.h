// Draws the fire spell's charge, a ball of sprites with rays, and sets its light.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void fire_spell_charge_draw(Ptr<FireSpellCharge> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
