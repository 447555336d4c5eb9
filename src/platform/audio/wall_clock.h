// Keeps the pace of sound while no device asks for it.
#pragma once

#include <chrono>
#include <thread>

#include "guest/types.h"

namespace platform {

class WallClock {
  public:
    /// Waits until the time for the next block has come.
    void wait_for_block(u32 frames, u32 rate) {
        using namespace std::chrono_literals;
        const auto now = Clock::now();
        if (now - next_ > 500ms) {  // a device kept the pace until now, or the computer slept
            next_ = now;
        }
        next_ += std::chrono::nanoseconds(1s) * frames / rate;
        std::this_thread::sleep_until(next_);
    }

  private:
    using Clock = std::chrono::steady_clock;

    Clock::time_point next_{};
};

}  // namespace platform
