// Which state runs what, and when.
#include "title/game/top_level_state.h"

#include "support/heap_test.h"
#include "support/stand_in.h"
#include "title/levels/level_state.h"
#include "title/menus/frontend_state.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

class TopLevelStateTest : public HeapTest {
  protected:
    static constexpr Original<void()> exit_screen{0x1EC100}, enter_screen{0x1EC110}, run_screen{0x1EC120};
    static constexpr Level screen = Level::frontend, level = Level::day_1, passing_state = static_cast<Level>(5);
    // These values are the indices into the action tables; the case tables hold one of them for
    // each state.
    enum Case : u8 { nothing, of_screen, of_level };

    void SetUp() override {
        HeapTest::SetUp();
        stand_in(exit_screen, [this] { done += "-screen "; });
        stand_in(enter_screen, [this] { done += "+screen "; });
        stand_in(run_screen, [this] { done += "screen "; });
        stand_in(level_state_exit, [this] { done += "-level "; });
        stand_in(level_state_enter,
                 [this](Ptr<char> name, Ptr<char>) { done += "+" + std::string(name ? name.get() : "?") + " "; });
        stand_in(level_state_frame, [this] { done += "level "; });
        fill(state_exits, state_exit_actions, exit_screen, level_state_exit.address);
        fill(state_enters, state_enter_actions, enter_screen, level_state_enter.address);
        fill(state_runs, state_run_actions, run_screen, level_state_frame.address);
        // Eleven characters and the closing zero fill the 12 bytes exactly.
        const Ptr<char> name = heap_new<char>(12);
        std::strcpy(name.get(), "harbour.lev");
        Ptr<Ptr<char>>{level_names.address}[level] = name;
        *current_level = static_cast<Level>(0);
    }

    static void fill(Ptr<const u8> cases, Ptr<const Callback<void()>> actions, const Original<void()>& screen_action,
                     u32 level_action) {
        const auto written = cases.as<u8>();
        // State n has its entry at n - 1, so these 75 entries serve states 1 to 75.
        std::fill_n(written.get(), 75, nothing);
        written[screen - 1] = of_screen;
        written[level - 1] = of_level;
        const auto table = actions.as<Callback<void()>>();
        // States marked as nothing find a null action here, and the step has to pass over it.
        table[nothing] = nullptr;
        table[of_screen] = screen_action;
        table[of_level] = Callback<void()>{level_action};
    }

    std::string step(Level requested) {
        // Clearing first makes the returned string cover this one step alone.
        done.clear();
        *requested_level = requested;
        top_level_state_step();
        return done;
    }

    std::string done;
};

// The first step comes from state 0, so no end is recorded. A new state also gets its first frame
// in the step that begins it.
TEST_F(TopLevelStateTest, AChangeEndsTheOldStateAndBeginsTheNewOneInOnePass) {
    EXPECT_EQ(step(screen), "+screen screen ");
    EXPECT_EQ(step(screen), "screen ");
    EXPECT_EQ(step(level), "-screen +harbour.lev level ");
    EXPECT_EQ(step(screen), "-level +screen screen ");
}

TEST_F(TopLevelStateTest, AStateThatOnlyPassesByReturnsToTheLastOne) {
    step(level);
    // State 5 has no actions in the tables, so only the end of the level is recorded.
    EXPECT_EQ(step(passing_state), "-level ");
    // The step itself has put the request back to the level. The next step therefore begins the
    // level anew, although nobody else asked for it.
    EXPECT_EQ(*requested_level, level);
    EXPECT_EQ(step(*requested_level), "+harbour.lev level ");
}

// 76 is the first number beyond the tables. The old state still ends, but unlike state 5 this one
// leaves the request as it is, so the second step finds nothing to do.
TEST_F(TopLevelStateTest, AStateThatDoesNotExistDoesNothing) {
    step(level);
    EXPECT_EQ(step(static_cast<Level>(76)), "-level ");
    EXPECT_EQ(step(static_cast<Level>(76)), "");
    EXPECT_EQ(*requested_level, 76u) << "until another one is asked for";
}

}  // namespace
