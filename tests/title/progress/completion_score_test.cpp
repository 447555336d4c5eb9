// How complete the game is, and whether it is played at the moment.
#include "title/progress/completion_score.h"

#include "support/title_test.h"
#include "title/progress/progress_block.h"
#include "title/progress/save_record.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

TEST_F(TitleTest, EverythingTogetherIsAFullScore) {
    EXPECT_EQ(shell_query_completion_score(), 0);
    ProgressBlock& progress = *player_progress;
    // A new game holds -1 here, which adds nothing to the score.
    for (s16& count : progress.best_counts) {
        count = -1;
    }
    progress.tracked_states[0] = 3;  // belongs to nothing
    progress.tracked_states[1] = 2;  // not complete
    EXPECT_EQ(shell_query_completion_score(), 0);
    // The parts add up: a stored level gives 0.028, a best count 0.01 and one tracked entry in
    // state 3 a sixth of 0.1. Together that is about 0.0547, which the list shows as 5%.
    saved_game->levels[3].is_stored = true;
    EXPECT_NEAR(shell_query_completion_score(), 0.028, 1e-6);
    progress.best_counts[2] = 4;
    EXPECT_NEAR(shell_query_completion_score(), 0.038, 1e-6);
    progress.tracked_states[6] = 3;
    EXPECT_NEAR(shell_query_completion_score(), 0.038 + 0.1 / 6, 1e-6);
    progress.completion_score = static_cast<f32>(shell_query_completion_score());
    EXPECT_EQ(save_record_share(*saved_game), "5%");
}

TEST_F(TitleTest, PlayIsSuspendedByMenusAndTheFreeCamera) {
    // Of these twelve states, 1 and 3 to 6 suspend the play.
    for (u32 state = 0; state < 12; ++state) {
        *game_state = GameState(state);
        EXPECT_EQ(shell_query_is_play_suspended(), state == 1 || (state >= 3 && state <= 6)) << state;
    }
    *game_state = GameState::playing;
    *camera_hold = 1;
    // The held camera is enough by itself, as the state is playing here.
    EXPECT_TRUE(shell_query_is_play_suspended());
}

}  // namespace
