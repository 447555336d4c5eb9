// Keeps the game's tick, the fraction between two ticks and the time in seconds that all movement is measured on.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the clock's ticks per second and recomputes the time.
inline constexpr Original<void(f32 rate)> frame_clock_set_rate{0x00177550};

/// Sets the number of the current tick and recomputes the time.
inline constexpr Original<void(u32 stamp)> frame_clock_set_stamp{0x00177590};

/// Sets how far drawing has moved from this tick to the next and recomputes the time.
inline constexpr Original<void(f32 fraction)> frame_clock_set_fraction{0x001775C0};

}  // namespace title
