// Lends four ready effects to whoever needs one for a while.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Takes over the effects that the level keeps ready; run in every frame, until all are there.
void shared_effect_pool_update();
void shared_effect_pool_reset();

/// Lends a free effect; null when there is none.
Ptr<EffectObject> shared_effect_pool_borrow();
void shared_effect_pool_return(Ptr<EffectObject> effect);

inline constexpr Array<Ptr<EffectObject>, 4> shared_effects{held<0x3562A4>};
inline constexpr Array<u32, 4> shared_effects_are_lent{0x3562B4};

}  // namespace title
