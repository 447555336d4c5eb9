// Holding a button in a cutscene, and the clock of the game's own timers meanwhile.
#include "hle/cutscene_skip.h"

#include <chrono>
#include <thread>

#include "app/cutscene_fast_forward.h"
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

    /// How many seconds the game counts while the host counts a twentieth of one.
    static f64 counted() {
        const auto read = [] {
            u64 ticks = 0;
            EXPECT_EQ((Callback<u32(u64&), Stdcall>{0x18DD83u}(ticks)), 1u);
            return static_cast<f64>(ticks) / 733'333'333;
        };
        const auto begin = std::chrono::steady_clock::now();
        const f64 first = read();
        std::this_thread::sleep_for(50ms);
        const f64 passed = read() - first;
        return passed / std::chrono::duration<f64>(std::chrono::steady_clock::now() - begin).count() / 20;
    }
};

TEST_F(CutsceneSkipTest, GameFollowsTheFastForward) {
    EXPECT_NEAR(counted(), 0.05, 0.005);
    EXPECT_EQ(read_pad(start_button, 500ms), 16);
    EXPECT_NEAR(counted(), 0.8, 0.08);
    *cutscene_bars_state = CutsceneBarsState::opening;
    EXPECT_NEAR(counted(), 0.05, 0.005);  // although nobody reads the pad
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

TEST_F(CutsceneSkipTest, SoundWaitsForASlowPicture) {
    *title::ticks_per_second.as<u32>() = 60;
    EXPECT_EQ(read_pad(start_button, 500ms), 16);
    const auto show_frames = [](u32 count, std::chrono::milliseconds frame_time) {
        for (u32 i = 0; i < count; ++i) {
            now += frame_time;
            hle::cutscene_skip_keep_pace();
        }
        return vexa_FastForward();
    };
    EXPECT_EQ(show_frames(9, 30ms), 5);
    EXPECT_EQ(show_frames(1, 200ms), 2);
    EXPECT_EQ(show_frames(3, 5ms), 5);
    EXPECT_EQ(show_frames(30, 5ms), 16);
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
