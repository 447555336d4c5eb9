// How the timed icon's level is spent and refilled.
#include "title/hud/timed_icon.h"

#include "support/title_test.h"

using namespace title;

namespace {

using TimedIconTest = TitleTest;

TEST_F(TimedIconTest, LevelStaysBetweenEmptyAndFull) {
    timed_icon->target_level = 1;
    const struct {
        f32 step;
        f64 level;
    } spent[] = {{0.75f, 0.25}, {0.25f, 0}, {0.5f, 0}, {-0.5f, 0.5}, {-7, 1}};
    for (const auto [step, level] : spent) {
        timed_icon_spend(step);
        EXPECT_EQ(timed_icon_target_level(), level) << "after a step of " << step;
    }
}

TEST_F(TimedIconTest, OnlyAnIconThatIsUpRestarts) {
    timed_icon_restart();
    EXPECT_EQ(timed_icon_target_level(), 0);
    timed_icon->visible = true;
    timed_icon_restart();
    EXPECT_EQ(timed_icon_target_level(), 1);
}

}  // namespace
