// The kernel's timer thread: timers, deferred calls (DPCs) and the vertical blank.
#pragma once

#include <chrono>

#include "guest/types.h"

namespace kernel {

void start_timer_thread();
void stop_timer_thread();

/// Lets a function run at each vertical blank of the display, on the timer thread, which has a guest stack and may
/// call the title. Without RECOMP_VBLANK there is none.
void on_vertical_blank(void (*function)());

/// Whether there are any.
bool has_vertical_blanks();

/// Vertical blanks since the start, 59.94 a second.
u32 vertical_blank_count();
inline constexpr std::chrono::nanoseconds blank_interval{1'000'000'000'000 / 59'940};

/// Lets all blanks behind the next one come later.
void delay_vertical_blanks(std::chrono::nanoseconds time);

}  // namespace kernel
