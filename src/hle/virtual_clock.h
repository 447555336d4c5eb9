// Holding Start or Back plays a cutscene sixteen times faster, on a clock that the whole game follows.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Replaces the SDK's counter query: writes the clock that runs faster during a fast-forward and returns 1.
u32 virtual_clock_read(u64& ticks);

}  // namespace hle
