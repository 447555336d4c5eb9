// The game's own random numbers, the same sequence in every run.
#pragma once

#include "guest/guest.h"

namespace title {

/// Draws the next 32-bit random number.
u32 random_u32();

/// Draws a random number from 0 up to, but not including, 1.
f64 random_f32();

/// Starts the sequence; called once at start.
void random_seed();

}  // namespace title
