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
        // What is read goes to the steps that make up for the time since the last reading. Behind a short frame there
        // may be none, and the next frame may be a long one.
        const Time seen = std::min(now - since_, last_reading_ - steps_begin_);
        const bool has_changed = is_down_ ? !is_held || waits_ : is_held || waits_;
        if (has_changed && seen >= (is_down_ ? shortest_press : shortest_pause)) {
            is_down_ = !is_down_;
            waits_ &= !is_down_;
            since_ = now;
            steps_begin_ = last_reading_;
        }
        last_reading_ = now;
        return is_down_;
    }

  private:
    bool is_down_ = false;
    bool waits_ = false;  // pressed again before the game has seen the last press end
    Time since_{};
    Time last_reading_{};
    Time steps_begin_ = -std::chrono::hours(1);  // from when on steps of the game see it so
};

}  // namespace app
