// The effect of the cutting spell and what it hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Forgets the effect of the cutting spell at level start.
void cutting_spell_effect_reset();

/// Hits at once what lies between the caster and his target, and plays the cutting effect there.
void cutting_spell_effect_cast(Ptr<SceneFrame> caster, const Mat4* offset);

/// Finds the cutting effect by name and puts it back under its own parent when it has finished.
void cutting_spell_effect_update();

inline constexpr Ptr<Ptr<EffectObject>> cutting_spell_effect{held<0x3470F8>};  // null until it is found by name

}  // namespace title
