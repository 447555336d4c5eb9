// The lines that tell how the game gets from menu to level.
#include "extras/traces/state_log.h"

#include <cstring>
#include <string>

#include "support/title_test.h"
#include "title/cutscenes/cutscene_episode_start.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Returns what a single pass writes to stderr. The log remembers what it saw in the pass before,
// so an empty string means that nothing has changed since.
std::string log_pass() {
    testing::internal::CaptureStderr();
    extras::log_state();
    return testing::internal::GetCapturedStderr();
}

using StateLogTest = TitleTest;

TEST_F(StateLogTest, NamesLevelsAndCountsTheirCutscenes) {
    *current_level = Level::frontend;
    *requested_level = Level::day_0;
    EXPECT_EQ(log_pass(), "[STATE] from 2 to 6 harbour.lev\n");
    *current_level = Level::day_0;
    EXPECT_EQ(log_pass(), "");
    std::strcpy(cutscene_file_name.get(), "meeting");
    // The name stays the same in both rounds. The number rises because the cutscene stopped in
    // between, and while it runs a second pass adds no line.
    for (const char* const number : {"1", "2"}) {
        *cutscene_is_running = true;
        EXPECT_EQ(log_pass(), "[STATE] cutscene meeting begins, number " + std::string(number) + " in this level\n");
        EXPECT_EQ(log_pass(), "");
        *cutscene_is_running = false;
        EXPECT_EQ(log_pass(), "");
    }
    *requested_level = static_cast<Level>(99);
    // A number without a level is still logged, with words in place of a file name.
    EXPECT_EQ(log_pass(), "[STATE] from 6 to 99 which there is not\n");
}

}  // namespace
