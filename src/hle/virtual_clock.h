// Holding Start or Back plays a cutscene sixteen times faster, on a clock that the whole game follows.
#pragma once

#include "guest/guest.h"

namespace hle {

/// Replaces the SDK's counter query: writes the clock that runs faster during a fast-forward and returns 1.
inline constexpr Original<u32(u64& ticks), Stdcall> virtual_clock_read{0x0018DD83};

}  // namespace hle
