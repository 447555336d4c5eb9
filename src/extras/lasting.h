// Tells how long something has been so: a button held, a level played.
#pragma once

#include <chrono>
#include <optional>

#include "app/input_clock.h"

namespace extras {

class Lasting {
  public:
    /// To be asked again and again: whether it is so, and has been for that time.
    bool has_lasted(bool is_so, std::chrono::milliseconds time) {
        if (!is_so) {
            since_.reset();
            return false;
        }
        const std::chrono::nanoseconds now = app::input_time();
        since_ = since_.value_or(now);
        return now - *since_ >= time;
    }

    void begin_anew() { since_.reset(); }

  private:
    std::optional<std::chrono::nanoseconds> since_;
};

}  // namespace extras
