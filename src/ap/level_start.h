// Notices that a level begins, also when it is the same one once more.
#pragma once

#include "title/system/game_state.h"

namespace vexa::ap {

class LevelStart {
  public:
    /// True at the first question in each run of a level.
    bool has_come() {
        const bool is_new = *title::current_level != level_ || *title::tick_count < ticks_;
        level_ = *title::current_level;
        ticks_ = *title::tick_count;
        return is_new;
    }

  private:
    title::Level level_{};
    u32 ticks_ = 0;  // they begin anew with each level
};

}  // namespace vexa::ap
