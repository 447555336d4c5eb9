// Each kind of achievement has its share of the score.
#include "title/progress/completion_score.h"

#include <algorithm>

#include "title/levels/level_record.h"
#include "title/progress/progress_block.h"
#include "title/progress/save_record.h"
#include "title/system/player_progress.h"

namespace title {

static constexpr Ptr<const f32> challenge_share{0x204F9C};  // for each point of the six challenges
static constexpr Ptr<const f32> level_share{0x1FAC08};      // for each of 26 levels
static constexpr Ptr<const f32> thing_share{0x204E60};      // for each of six tracked things

// What completed levels count, and all else
static constexpr Ptr<const f32> level_weight{0x1FAF30}, other_weight{0x1FAC38};

GUEST_FUNCTION(sub_000F3FC0, shell_query_completion_score);
f64 shell_query_completion_score() {
    const ProgressBlock& progress = *player_progress;
    s32 points = 0;
    for (const s16 count : progress.best_counts) {
        points += std::max<s32>(count, 0);
    }
    constexpr s16 complete = 3;
    const auto things =
        std::count(std::begin(progress.tracked_states) + 1, std::end(progress.tracked_states), complete);
    const auto levels = std::ranges::count_if(saved_game->levels, &LevelRecord::is_stored);
    const f64 others = points * *challenge_share + progress_block_count_cards() * *card_score_share;
    return static_cast<f64>(levels) * *level_share * *level_weight + others * *other_weight +
           static_cast<f64>(things) * *thing_share * *other_weight;
}

}  // namespace title
