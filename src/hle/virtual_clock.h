// The clock that the whole game follows. It runs faster while a cutscene is fast-forwarded.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Replaces the SDK's counter query: writes the clock that runs faster during a fast-forward and returns 1.
u32 virtual_clock_read(u64& ticks);

/// Lets the clock go on for another frame. Slows a fast-forward down when the game cannot keep up with it.
void virtual_clock_begin_frame();

}  // namespace hle
