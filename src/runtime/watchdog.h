// Notices when the title stands still, and notes where its threads are.
#pragma once

#include <atomic>
#include <chrono>

#include "guest/types.h"

namespace runtime {

/// Counts up with every frame that the player sees: the title's sign of life.
inline std::atomic<u32> frames_shown{0};

/// Writes stacks.txt when no frame is shown for this long.
void start_watchdog(std::chrono::milliseconds patience);

}  // namespace runtime
