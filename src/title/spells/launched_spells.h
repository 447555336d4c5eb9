// Flies the effects of one more spell, which wobble on their way and burst in a cloud of sparks.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"
#include "title/spells/effect_spawn.h"
#include "title/system/released.h"

namespace title {

/// One of four spells that fly from their caster.
struct LaunchedSpell : EffectControllerSlot {
    f32 flight_time;  // seconds since launch
};
static_assert(sizeof(LaunchedSpell) == 136);

/// Four of these spells can fly at once.
void launched_spell_reset();

/// Launches the first prepared effect that is ready from its caster; does nothing when none is.
void launched_spell_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, bool use_strength,
                           AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Moves the launched spells, which wobble on their way and end in sparks.
void launched_spell_update();
inline constexpr Unhooked<void()> launched_spell_update_unhooked{0x0013DF30};

inline constexpr Array<LaunchedSpell, 4> launched_spells{held<0x356078>};

}  // namespace title
