// Timers that count in a unit of their creator's choice.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a timer that counts in units of the given rate per second.
inline constexpr Original<Ptr<TitleTimer>(f32 rate)> title_timer_create{0x00162B60};

/// Returns the timer's elapsed units in EDX:EAX; callers use the low 32 bits.
inline constexpr Original<u64(Ptr<TitleTimer> timer)> title_timer_read{0x00162BC0};

/// Restarts a timer at the given number of units.
inline constexpr Original<void(Ptr<TitleTimer> timer, u32 units)> title_timer_set{0x00162C30};

/// Frees a timer.
inline constexpr Original<void(Ptr<TitleTimer> timer)> title_timer_destroy{0x00162C80};

}  // namespace title
