// Lets the visible effect of the unlock spell fly to its target.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the four slots of the unlock spell ready at level start.
inline constexpr Original<void()> unlock_spell_effect_init{0x000DDC50};

/// Lets the visible effect of the unlock spell fly from its caster; strength and its flag are not used.
inline constexpr Original<void(Ptr<SceneFrame> caster, const Mat4* offset, f32 strength, u32 use_strength,
                               AnyCallback hit_routine, u32 hit_argument, f32 speed)>
    unlock_spell_effect_launch{0x000DDC90};

/// Moves the flying unlock effects and ends them with a burst at a hit, or when they are out of range.
inline constexpr Original<void()> unlock_spell_effect_update{0x000DDD80};

}  // namespace title
