// Draws the knock-back spell's charge and moves its particles.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void knock_back_spell_charge_draw(Ptr<KnockBackSpellCharge> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
