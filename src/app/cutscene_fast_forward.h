// How many times faster than normal the game runs, while a cutscene is fast-forwarded.
#pragma once

#include <atomic>

#include "guest/types.h"

namespace app {

inline constexpr s32 greatest_fast_forward = 16;

/// 1 at normal speed. Whoever waits for the display or the loudspeakers reads it each time.
inline std::atomic<s32> fast_forward_scale = 1;

inline s32 game_speed() {
    return fast_forward_scale.load(std::memory_order_relaxed);
}

}  // namespace app
