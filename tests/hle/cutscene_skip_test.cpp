// Holding a button in a cutscene, and the clock of the game's own timers meanwhile.
#include "hle/cutscene_skip.h"

#include <chrono>
#include <thread>

#include "app/cutscene_fast_forward.h"
#include "hle/virtual_clock.h"
#include "support/guest_test.h"
#include "support/input_test.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/system/game_state.h"

namespace {

using namespace std::chrono_literals;
using title::CutsceneBarsState, title::cutscene_bars_state;

constexpr u16 start_button = 0x10, back_button = 0x20;

class CutsceneSkipTest : public GuestTest, protected InputDesk {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        *cutscene_bars_state = CutsceneBarsState::closed;
        *title::ticks_per_second.as<u32>() = 60;
    }
    /// Ends with a cutscene that was too long, so that no run goes on in the next test.
    void TearDown() override {
        *cutscene_bars_state = CutsceneBarsState::closed;
        read_pad(start_button, 500ms);
        now += 1h;
        vexa_SkipPad(0);
        *cutscene_bars_state = CutsceneBarsState::none;
    }

    /// The speed after the pad was read, and again after some time.
    static s32 read_pad(u16 buttons, std::chrono::milliseconds later = {}) {
        vexa_SkipPad(buttons);
        now += later;
        vexa_SkipPad(buttons);
        return vexa_FastForward();
    }

    /// Seconds, as the game counts them.
    static f64 game_time() {
        u64 ticks = 0;
        EXPECT_EQ((Callback<u32(u64&), Stdcall>{0x18DD83u}(ticks)), 1u);
        return static_cast<f64>(ticks) / 733'333'333;
    }

    /// How many seconds the game counts in a frame.
    static f64 pass_frame(std::chrono::milliseconds time) {
        const f64 before = game_time();
        hle::virtual_clock_begin_frame();
        std::this_thread::sleep_for(time);
        return game_time() - before;
    }

    /// How many times faster than the host the game counts.
    static f64 measure_speed() {
        const auto begin = std::chrono::steady_clock::now();
        f64 counted = 0;
        for (int i = 0; i < 20; ++i) {
            counted += pass_frame(3ms);
        }
        return counted / std::chrono::duration<f64>(std::chrono::steady_clock::now() - begin).count();
    }
};

TEST_F(CutsceneSkipTest, GameFollowsTheFastForward) {
    EXPECT_NEAR(measure_speed(), 1, 0.1);
    EXPECT_EQ(read_pad(start_button, 500ms), 16);
    EXPECT_NEAR(measure_speed(), 16, 1.6);
    *cutscene_bars_state = CutsceneBarsState::opening;
    EXPECT_LT(measure_speed(), 3);  // although nobody reads the pad
    EXPECT_EQ(vexa_FastForward(), 1);
}

TEST_F(CutsceneSkipTest, BeginsAfterHalfASecondInACutscene) {
    EXPECT_EQ(read_pad(start_button, 400ms), 1);
    EXPECT_EQ(read_pad(0), 1);
    EXPECT_EQ(read_pad(back_button, 499ms), 1);
    EXPECT_EQ(read_pad(0), 1);
    EXPECT_EQ(read_pad(0x8, 1h), 1);
    app::Get().cutscene_skip = false;
    EXPECT_EQ(read_pad(back_button, 1s), 1);
    app::Get().cutscene_skip = true;
    *cutscene_bars_state = CutsceneBarsState::opening;
    EXPECT_EQ(read_pad(back_button, 1s), 1);
    *cutscene_bars_state = CutsceneBarsState::closing;
    EXPECT_EQ(read_pad(back_button, 500ms), 16);
    EXPECT_EQ(read_pad(0, 180s), 16);
    EXPECT_EQ(read_pad(0, 1ms), 1);  // the cutscene is stuck
    EXPECT_EQ(read_pad(0, 1s), 1);
}

TEST_F(CutsceneSkipTest, NoTimeIsLostInSlowFrames) {
    constexpr f64 longest_step = 9.0 / 60;
    EXPECT_EQ(read_pad(start_button, 500ms), 16);
    EXPECT_NEAR(pass_frame(50ms), longest_step, 0.001);  // sound has gone on by 0.8 s
    f64 rest = 0;
    for (int i = 0; i < 10; ++i) {
        rest += pass_frame(0ms);
    }
    EXPECT_NEAR(rest, 0.8 - longest_step, 0.2);
    EXPECT_GT(pass_frame(300ms), 4);  // who shows no frames may wait for this time

    for (int i = 0; i < 30; ++i) {
        pass_frame(20ms);
    }
    EXPECT_LT(vexa_FastForward(), 16);  // sound waits for the picture
    *cutscene_bars_state = CutsceneBarsState::none;
    while (pass_frame(0ms) > longest_step / 2) {
    }
    EXPECT_NEAR(pass_frame(20ms), 0.02, 0.01);
}

TEST_F(CutsceneSkipTest, GoesOnIntoTheNextPartOnly) {
    for (const auto& [pause, speed] : {std::pair{1999ms, 16}, {2001ms, 1}}) {
        *cutscene_bars_state = CutsceneBarsState::closed;
        EXPECT_EQ(read_pad(start_button, 500ms), 16);
        *cutscene_bars_state = CutsceneBarsState::none;
        EXPECT_EQ(read_pad(0, pause), 1);
        *cutscene_bars_state = CutsceneBarsState::closed;
        EXPECT_EQ(read_pad(0), speed);
    }
}

}  // namespace
