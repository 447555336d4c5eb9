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
        const bool is_new = *title::current_level != level_ || *title::tick_count < ticks_;
        if (is_new) {
            ++runs_;
            play_time_ = 0;
        } else if (*title::game_state == title::GameState::playing) {
            play_time_ += *title::game_clock - clock_;
        }
        level_ = *title::current_level;
        ticks_ = *title::tick_count;
        clock_ = *title::game_clock;
    }

    /// Seconds that the hero has had in the present run, without cutscenes.
    static f32 play_time() {
        look();
        return play_time_;
    }

  private:
    static inline title::Level level_{};
    static inline u32 ticks_ = 0;
    static inline f32 clock_ = 0;
    static inline f32 play_time_ = 0;
    static inline u32 runs_ = 0;  // of levels, since the program started

    u32 seen_runs_ = 0;
};

/// Whether a level's first scripts still run: they put away what is not there today, open what was open, lay down whom
/// the hero has defeated before, and often begin a cutscene, behind which they go on.
inline bool first_scripts_run() {
    constexpr f32 end = 1;  // seconds
    return LevelStart::play_time() < end;
}

}  // namespace extras
