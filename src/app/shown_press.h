// What the game sees of a key or button. Its steps may come later than the frame that reads the input, so each press
// lasts for a moment, and so does the pause before the next one: two quick presses never run into one.
#pragma once

#include <algorithm>

#include "app/input_clock.h"

namespace app {

class ShownPress {
  public:
    using Time = std::chrono::nanoseconds;

    /// To be called for each reading; returns whether the game sees it down. `is_new`: it was pressed since the last
    /// reading.
    bool read(bool is_held, bool is_new, Time now) {
        waits_ |= is_new;
        if (is_down_ && (!is_held || waits_) && now - since_ >= shortest_press) {
            is_down_ = false;
            since_ = std::max(since_ + shortest_press, last_reading_);
        } else if (!is_down_ && (is_held || waits_) && now - since_ >= shortest_pause) {
            is_down_ = true;
            waits_ = false;
            since_ = now;
        }
        last_reading_ = now;
        return is_down_;
    }

  private:
    bool is_down_ = false;
    bool waits_ = false;  // pressed again before the game has seen the last press end
    Time since_{};        // when it went down, or could go up, had somebody looked
    Time last_reading_{};
};

}  // namespace app
