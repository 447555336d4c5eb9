// Flies launched spell effects to their targets.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/spells/effect_spawn.h"

namespace title {

/// One of four spells that fly from their caster.
struct LaunchedSpell : EffectControllerSlot {
    f32 flight_time;  // seconds since launch
};
static_assert(sizeof(LaunchedSpell) == 136);

inline constexpr Ptr<LaunchedSpell> launched_spells{0x356078};        // 4 entries
inline constexpr Ptr<EffectControllerSlot> flying_effects{0x356380};  // 3 entries

/// Moves the four launched effects of the first controller, with wobble, sparks and arrival.
inline constexpr Original<void()> spell_effect_controller_a_update{0x0013DF30};

/// Takes a use of the effect-spawn service and marks the second controller's three slots as free.
inline constexpr Original<void()> spell_effect_controller_b_reset{0x0013FF20};

/// Drops the second controller's use of the effect-spawn service.
inline constexpr Original<void()> spell_effect_controller_b_release{0x0013FF50};

/// Launches an effect from its caster with a free slot of the second controller; does nothing when none is free.
inline constexpr Original<void(Ptr<EffectObject> source, const Mat4* offset, f32 strength, bool use_strength,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    spell_effect_controller_b_launch{0x0013FF60};

/// Moves the three flying effects of the second controller, tests their hits and ends them on arrival.
inline constexpr Original<void()> spell_effect_controller_b_update{0x001400A0};

}  // namespace title
