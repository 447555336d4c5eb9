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
    /// reading, at `begin`.
    bool read(bool is_held, bool is_new, Time begin, Time now) {
        waits_ |= is_new;
        if (is_down_ && (!is_held || waits_) && now - since_ >= shortest_press) {
            is_down_ = false;
            since_ += shortest_press;
        } else if (!is_down_ && (is_held || waits_) && now - since_ >= shortest_pause) {
            is_down_ = true;
            waits_ = false;
            since_ = std::max(begin, since_ + shortest_pause);
        }
        return is_down_;
    }

  private:
    bool is_down_ = false;
    bool waits_ = false;  // pressed again before the game has seen the last press end
    Time since_{};        // when it went down, or could go up, had somebody looked
};

}  // namespace app
