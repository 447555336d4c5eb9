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
    b8 is_frozen;
    u8 unknown_33[7];
};
static_assert(sizeof(TitleTimer) == 40);

/// Makes a timer that counts so many units in a second; null when there is no memory.
Ptr<TitleTimer> title_timer_create(f32 rate);
void title_timer_destroy(Ptr<TitleTimer> timer);

/// Returns the elapsed units; 0 without a timer.
u64 title_timer_read(Ptr<TitleTimer> timer);

/// Goes on from the given number of units.
void title_timer_set(Ptr<TitleTimer> timer, u32 units);

/// Stops the timer, or lets it go on from there.
void title_timer_pause(Ptr<TitleTimer> timer, bool pause);

/// The title's clock, in seconds.
f64 title_clock_seconds();

/// Ticks of the title's clock in a second. The program raises it to 3000; after hours in one level it falls again.
inline constexpr Ptr<u32> stopwatch_rate{0x21BB68};

}  // namespace title
