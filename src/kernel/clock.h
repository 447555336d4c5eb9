// The console's time: one steady clock in several units.
#pragma once

#include "guest/types.h"

namespace kernel {

/// Time since the program's start, in 100 ns units.
s64 interrupt_time();

/// The date in 100 ns units since the year 1601.
s64 system_time();

/// Brings the clock values that the title reads as data up to date.
void clock_update_data();

u64 KeQueryPerformanceCounter();
u64 KeQueryPerformanceFrequency();

/// The console processor's time-stamp counter, 733,333,333 ticks a second.
u64 read_time_stamp_counter();

}  // namespace kernel
