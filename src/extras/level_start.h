// Notices that a level begins, also when it is the same one once more.
#pragma once

#include <utility>

#include "title/system/game_state.h"

namespace extras {

class LevelStart {
  public:
    /// True at the first question in each run of a level.
    bool has_come() {
        look();
        return std::exchange(seen_runs_, runs_) != runs_;
    }

    /// Looks at the level's ticks, which begin anew with each run. That is done in every frame, also when nobody asks.
    static void look() {
        runs_ += *title::current_level != level_ || *title::tick_count < ticks_;
        level_ = *title::current_level;
        ticks_ = *title::tick_count;
    }

  private:
    static inline title::Level level_{};
    static inline u32 ticks_ = 0;
    static inline u32 runs_ = 0;  // of levels, since the program started

    u32 seen_runs_ = 0;
};

/// Whether a level's first scripts still run: they put away what is not there today, and often begin a cutscene.
inline bool first_scripts_run() {
    constexpr f32 end = 1;  // seconds
    return *title::game_clock < end;
}

}  // namespace extras
