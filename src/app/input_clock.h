// The time by which input is measured: how long a button is held, how fast the mouse moves, when files were looked at.
#pragma once

#include <chrono>

namespace app {

/// Tests put a clock of their own here.
inline std::chrono::nanoseconds (*input_time)() = [] {
    return std::chrono::nanoseconds(std::chrono::steady_clock::now().time_since_epoch());
};

/// How long the game sees a key or button at least down, and then up: as long as a slow step of it takes.
inline constexpr std::chrono::milliseconds shortest_press{45}, shortest_pause{40};

}  // namespace app
