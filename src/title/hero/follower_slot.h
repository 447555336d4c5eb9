// Starts the follower effect at the hero's thrown item and tells others whether it runs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns 1 while the slot is in state 3 (follower effect running), else 0.
inline constexpr Original<u32()> follower_slot_effect_active{0x00097000};

/// Puts the slot into state 3, starts its countdown and spawns the follower effect at the slot's entity.
inline constexpr Original<void()> follower_slot_effect_start{0x00097010};

/// Returns the byte that stays 1 from the first frame of the effect until the slot is idle again.
inline constexpr Original<u32()> follower_slot_effect_running{0x00097060};

/// Steps the thrown item: flight with bounces, rest with pick-up of item 31, or running effect.
inline constexpr Original<void()> follower_slot_update{0x00097070};

}  // namespace title
