// Timers that count in a unit of their creator's choice.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Interval timer that counts in units of its own rate.
struct TitleTimer {
    u8 unknown_0[8];
    u64 ticks_per_unit;  // of the performance counter
    u64 last_reading;    // of the performance counter
    u64 elapsed;         // ticks
    bool is_frozen;
    u8 unknown_33[7];
};
static_assert(sizeof(TitleTimer) == 40);

/// Ticks of the title's clock in a second; the program raises it to 3000.
inline constexpr Ptr<const u32> stopwatch_rate{0x21BB68};

/// Makes a timer that counts in units of the given rate per second.
inline constexpr Original<Ptr<TitleTimer>(f32 rate)> title_timer_create{0x00162B60};

/// Returns the timer's elapsed units in EDX:EAX; callers use the low 32 bits.
inline constexpr Original<u64(Ptr<TitleTimer> timer)> title_timer_read{0x00162BC0};

/// Restarts a timer at the given number of units.
inline constexpr Original<void(Ptr<TitleTimer> timer, u32 units)> title_timer_set{0x00162C30};

/// Frees a timer.
inline constexpr Original<void(Ptr<TitleTimer> timer)> title_timer_destroy{0x00162C80};

}  // namespace title
