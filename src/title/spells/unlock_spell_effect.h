// Lets the visible effect of the unlock spell fly to its target.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/spells/effect_spawn.h"
#include "title/system/released.h"

namespace title {

/// Four effects of the unlock spell can fly at once.
void unlock_spell_effect_init();

/// Lets the visible effect of the unlock spell fly from its caster, unless all four are on their way.
void unlock_spell_effect_launch(Ptr<SceneFrame> caster, const Mat4* offset, f32 unused_strength, u32 unused_flag,
                                AnyCallback hit_routine, u32 hit_argument, f32 speed);

/// Moves the flying unlock effects and ends them with a burst at a hit, or when they are out of range.
void unlock_spell_effect_update();

inline constexpr Array<EffectControllerSlot, 4> unlock_spell_slots{held<0x342F90>};

inline constexpr Text unlock_spell_effect_4_name{0x209FD8, "unlock 4"};  // effect of one of four slots
inline constexpr Text unlock_spell_effect_2_name{0x20A000, "unlock 2"};  // effect of one of four slots

}  // namespace title
