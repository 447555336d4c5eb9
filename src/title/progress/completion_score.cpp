// Each kind of achievement has its share of the score.
#include "title/progress/completion_score.h"

#include <algorithm>

#include "title/levels/level_record.h"
#include "title/progress/progress_block.h"
#include "title/progress/save_record.h"
#include "title/system/player_progress.h"

namespace title {

static constexpr Number challenge_share{0x204F9C, 0.025};   // for each point of the six challenges
static constexpr Number level_share{0x1FAC08, 0.04};        // for each of 26 levels
static constexpr Number thing_share{0x204E60, 0.16666667};  // for each of six tracked things

// What completed levels count, and all else
static constexpr Number level_weight{0x1FAF30, 0.7}, other_weight{0x1FAC38, 0.1};

GUEST_FUNCTION(sub_000F3FC0, shell_query_completion_score);
f64 shell_query_completion_score() {
    constexpr Number card_score_share{0x20BF08, 0.00990099};  // what each of 101 cards adds
    const ProgressBlock& progress = *player_progress;
    s32 points = 0;
    for (const s16 count : progress.best_counts) {
        points += std::max<s32>(count, 0);
    }
    constexpr s16 complete = 3;
    const auto things =
        std::count(std::begin(progress.tracked_states) + 1, std::end(progress.tracked_states), complete);
    const auto levels = std::ranges::count_if(saved_game->levels, &LevelRecord::is_stored);
    const f64 others = points * challenge_share + progress_block_count_cards() * card_score_share;
    return static_cast<f64>(levels) * level_share * level_weight + others * other_weight +
           static_cast<f64>(things) * thing_share * other_weight;
}

}  // namespace title
