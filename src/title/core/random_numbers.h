// The game's own random numbers, the same sequence in every run.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the next 32-bit random number.
inline constexpr Original<u32()> random_u32{0x00159D00};

/// Draws a random number from 0 up to, but not including, 1.
inline constexpr Original<f64()> random_f32{0x0015A120};

}  // namespace title
