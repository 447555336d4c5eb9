// Draws the knock-back spell's charge and moves its particles.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> spark_fall{0x20C40C};  // speed that a spark loses in a second

/// 1 / (0.85 - 0.7): the light changes its colour between these two values of the progress.
inline constexpr Ptr<const f32> light_change_slope{0x20C410};

void knock_back_spell_charge_draw(Ptr<KnockBackSpellCharge> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
