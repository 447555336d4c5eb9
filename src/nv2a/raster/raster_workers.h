// Threads that share the rasteriser's work.
#pragma once

#include <functional>

#include "guest/types.h"

namespace nv2a {

/// Calls `work` with 0 to `count` - 1, on several processors at once, and returns when all calls have. One thread at a
/// time may ask for this. The environment variable RECOMP_RASTER_THREADS says how many threads work, 1 to 16.
void work_in_parallel(u32 count, const std::function<void(u32)>& work);

}  // namespace nv2a
