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
        using std::chrono::milliseconds;
        constexpr milliseconds step{40};
        constexpr milliseconds least_pause{30};  // or quick presses would run into one at 30 pictures a second
        // What is read goes to the steps that make up for the time since the last reading. Behind a short frame there
        // may be none, and the next frame may be a long one.
        const Time seen = last_reading_ - steps_begin_;
        waits_ |= is_new;
        if (is_down_ && (!is_held || waits_) && now - since_ >= shortest_press && seen >= step) {
            change(std::max(since_ + shortest_press, last_reading_));
        } else if (!is_down_ && (is_held || waits_) && now - since_ >= shortest_pause && seen >= least_pause) {
            change(now);
            waits_ = false;
        }
        last_reading_ = now;
        return is_down_;
    }

  private:
    void change(Time since) {
        is_down_ = !is_down_;
        since_ = since;
        steps_begin_ = last_reading_;
    }

    bool is_down_ = false;
    bool waits_ = false;  // pressed again before the game has seen the last press end
    Time since_{};        // when it went down, or could go up, had somebody looked
    Time last_reading_{};
    Time steps_begin_ = -std::chrono::hours(1);  // from when on steps of the game see it so
};

}  // namespace app
