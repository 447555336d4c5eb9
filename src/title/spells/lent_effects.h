// Lends the effects that a level keeps ready to whoever casts, and flies them to their targets.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/spells/effect_spawn.h"
#include "title/system/released.h"

namespace title {

/// None flies at the start of a level.
void lent_effect_reset();

/// Drops a use of the effect-spawn service.
void lent_effect_release();

/// Lets a lent effect fly at the target of a spell, looking like the one that sends it; nothing happens when no slot is
/// ready.
void lent_effect_launch(Ptr<EffectObject> source, const Mat4* offset, f32 strength, bool use_strength,
                        AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Moves the flying effects and ends those that have hit something or are too far away.
void lent_effect_update();

inline constexpr Array<EffectControllerSlot, 3> flying_effects{held<0x356380>};

}  // namespace title
