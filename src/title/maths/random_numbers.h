// The game's own random numbers, the same sequence in every run.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the next 32-bit random number.
u32 random_u32();

/// Draws a random number from 0 up to, but not including, 1.
f64 random_f32();

/// Starts the sequence; called once at start.
void random_seed();

/// A random number from 0 to 32767, for what needs no good ones.
u32 game_random_next();

/// Advances the shared seed and returns a random fraction from 0 up to 1.
f64 game_random_fraction();

/// Returns a random index below count that differs from previous, 0 when count is 0 or 1.
u32 game_random_other_index(u32 count, u32 previous);

inline constexpr Ptr<u32> game_random_seed{0x3566B8};

}  // namespace title
