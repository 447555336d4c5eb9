// Holding a button in a cutscene, and the clock of the game's own timers meanwhile.
#include "extras/cutscene_skip.h"

#include <chrono>
#include <cmath>
#include <thread>

#include "app/cutscene_fast_forward.h"
#include "hle/extras.h"
#include "support/guest_test.h"
#include "support/input_test.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/system/game_state.h"

namespace {

using namespace std::chrono_literals;
using title::CutsceneBarsState, title::cutscene_bars_state;

constexpr u16 start_button = 0x10, back_button = 0x20;

// Two clocks are at work here. `now`, which the tests move by hand, decides how long a button has
// been held, so an hour passes at once. The game's own time runs on the host's real clock, so
// tests about speed have to sleep and measure. Each test starts in the first cutscene with its
// bars closed.
class CutsceneSkipTest : public GuestTest, protected InputDesk {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        *cutscene_bars_state = CutsceneBarsState::closed;
        *title::current_level = title::Level::first_cutscene;
        *title::ticks_per_second.as<u32>() = 60;
    }
    /// Ends with a cutscene that was too long, so that no run goes on in the next test.
    void TearDown() override {
        *cutscene_bars_state = CutsceneBarsState::closed;
        // Half a second of holding starts a fast-forward on purpose. The hour that follows is far
        // beyond its limit of 180 seconds, so the last reading ends it and leaves nothing running.
        read_pad(start_button, 500ms);
        now += 1h;
        extras::cutscene_skip_pad(0);
        *cutscene_bars_state = CutsceneBarsState::none;
    }

    /// The speed after the pad was read, and again after some time.
    static s32 read_pad(u16 buttons, std::chrono::milliseconds later = {}) {
        // The first reading tells when the press began and the second how long it has lasted; a
        // single reading could not show a held button.
        extras::cutscene_skip_pad(buttons);
        now += later;
        extras::cutscene_skip_pad(buttons);
        return app::game_speed();
    }

    /// Seconds, as the game counts them.
    static f64 game_time() {
        // The counter is read at the address where the game's own code calls it, so the test sees
        // what the game sees.
        u64 ticks = 0;
        EXPECT_EQ((Callback<u32(u64&), Stdcall>{0x18DD83u}(ticks)), 1u);
        return static_cast<f64>(ticks) / 733'333'333;
    }

    /// How many seconds the game counts in a frame.
    static f64 pass_frame(std::chrono::milliseconds time) {
        // Time handed out at the beginning of the frame counts as well as what passes during the
        // sleep, because the first reading comes before both.
        const f64 before = game_time();
        hle::virtual_clock_begin_frame();
        std::this_thread::sleep_for(time);
        return game_time() - before;
    }

    /// Shows frames until the game has been given all its time; returns how much that was.
    static f64 catch_up() {
        f64 counted = 0;
        // A frame that still counts more than 0.075 seconds, half of the longest step, is taken as
        // a sign that more time is owed. Starting with the longest step makes the loop run at
        // least once.
        for (f64 step = longest_step; step > longest_step / 2;) {
            counted += step = pass_frame(0ms);
        }
        return counted;
    }

    /// How many times faster than the host the game counts.
    static f64 measure_speed(u32 frames, std::chrono::milliseconds frame_time) {
        // Time owed from before would make the game look too fast, so it is used up first. What
        // these frames leave over is added at the end, or a slow frame would look like lost time.
        catch_up();
        const auto begin = std::chrono::steady_clock::now();
        f64 counted = 0;
        for (u32 i = 0; i < frames; ++i) {
            counted += pass_frame(frame_time);
        }
        counted += catch_up();
        return counted / std::chrono::duration<f64>(std::chrono::steady_clock::now() - begin).count();
    }

    /// Measures again when the computer was busy.
    static bool has_speed(f64 speed, u32 frames, std::chrono::milliseconds frame_time) {
        // Within a tenth is good enough: a speed of 16 passes from 14.4 to 17.6. One good
        // measurement of twenty suffices, since a busy host disturbs single ones.
        for (int attempt = 0; attempt < 20; ++attempt) {
            if (std::abs(measure_speed(frames, frame_time) / speed - 1) < 0.1) {
                return true;
            }
        }
        return false;
    }

    static constexpr f64 longest_step = 9.0 / 60;  // that the game makes in a frame
};

TEST_F(CutsceneSkipTest, RunsThroughNoMenuAndNoCredits) {
    *title::game_state = title::GameState::paused;
    EXPECT_EQ(read_pad(start_button, 600ms), 1);
    *title::game_state = title::GameState::playing;
    *title::current_level = title::Level::frontend;
    EXPECT_EQ(read_pad(start_button, 600ms), 1);
    *title::current_level = title::Level::day_1;
    EXPECT_GT(read_pad(start_button, 600ms), 1);
    constexpr u32 credits = title::Level::last_cutscene + 1;
    *title::current_level = static_cast<title::Level>(credits);
    // The fast-forward of the level before is still on, and no time passes here, so the credits
    // themselves must end it at the next reading.
    EXPECT_EQ(read_pad(start_button), 1);
}

TEST_F(CutsceneSkipTest, GameFollowsTheFastForward) {
    EXPECT_TRUE(has_speed(1, 20, 3ms));
    EXPECT_EQ(read_pad(start_button, 500ms), 16);
    EXPECT_TRUE(has_speed(16, 20, 3ms));
    // One frame of 50 ms at speed 16 owes 0.8 seconds, more than five of the longest steps of
    // 0.15. The rest has to arrive in the frames after it.
    EXPECT_TRUE(has_speed(16, 1, 50ms));  // and loses nothing in a slow frame
    *cutscene_bars_state = CutsceneBarsState::opening;
    // Only the game's clock is read after the bars changed, so the clock itself has to notice that
    // the cutscene is over.
    EXPECT_TRUE(has_speed(1, 20, 3ms));  // although nobody reads the pad
}

TEST_F(CutsceneSkipTest, PlayDoesNotLeapAheadBehindACutscene) {
    read_pad(start_button, 500ms);
    pass_frame(100ms);  // 1.6 seconds, of which a frame takes a part
    *cutscene_bars_state = CutsceneBarsState::opening;
    // This reading lets the clock meet the new state of the bars before the measurement starts.
    game_time();
    const auto end = std::chrono::steady_clock::now();
    const f64 counted = catch_up();
    // About 1.45 of the 1.6 seconds were still owed. The game may count the real time since then
    // and 0.1 seconds more, so handing out the rest would fail.
    EXPECT_LT(counted, 0.1 + std::chrono::duration<f64>(std::chrono::steady_clock::now() - end).count());
}

TEST_F(CutsceneSkipTest, ActorsDoNotLeapAheadOfTheirSoundBehindALoad) {
    *cutscene_bars_state = CutsceneBarsState::none;
    game_time();
    // These 400 ms pass between two readings, as in a load without frames. Counted into the
    // cutscene they would exceed the 0.1 seconds allowed below.
    std::this_thread::sleep_for(400ms);
    *cutscene_bars_state = CutsceneBarsState::closing;
    game_time();  // their timers and the sound start
    const auto begin = std::chrono::steady_clock::now();
    const f64 counted = catch_up();
    EXPECT_LT(counted, 0.1 + std::chrono::duration<f64>(std::chrono::steady_clock::now() - begin).count());
}

TEST_F(CutsceneSkipTest, ActorsCatchUpWithTheirSoundBehindASlowPicture) {
    catch_up();
    EXPECT_LE(pass_frame(400ms), longest_step);
    // Of the 0.4 seconds the slow frame took at most 0.15, so about 0.25 must follow in the next
    // frames.
    EXPECT_GE(catch_up(), 0.399 - longest_step);
    *cutscene_bars_state = CutsceneBarsState::none;
    EXPECT_GE(pass_frame(400ms), 0.399) << "in play the game decides";
}

TEST_F(CutsceneSkipTest, BeginsAfterHalfASecondInACutscene) {
    EXPECT_EQ(read_pad(start_button, 400ms), 1);
    // Letting go starts the count anew; otherwise the 400 ms before and the 499 ms after would add
    // up to enough.
    EXPECT_EQ(read_pad(0), 1);
    EXPECT_EQ(read_pad(back_button, 499ms), 1);
    EXPECT_EQ(read_pad(0), 1);
    // A button that is neither of the two skips nothing, however long it is held.
    EXPECT_EQ(read_pad(0x8, 1h), 1);
    app::settings().cutscene_skip = false;
    EXPECT_EQ(read_pad(back_button, 1s), 1);
    app::settings().cutscene_skip = true;
    *cutscene_bars_state = CutsceneBarsState::opening;
    EXPECT_EQ(read_pad(back_button, 1s), 1);
    *cutscene_bars_state = CutsceneBarsState::closing;
    // The button has been down since the setting was off. That time counts for nothing, but it
    // does not spoil the hold either: half a second within the cutscene is enough.
    EXPECT_EQ(read_pad(back_button, 500ms), 16);
    // Once begun, the fast-forward needs no button. It may last exactly 180 seconds, and one
    // millisecond more ends it.
    EXPECT_EQ(read_pad(0, 180s), 16);
    EXPECT_EQ(read_pad(0, 1ms), 1);  // the cutscene is stuck
    EXPECT_EQ(read_pad(0, 1s), 1);
}

TEST_F(CutsceneSkipTest, TheGameGetsShortPressesOnly) {
    constexpr u16 other = 0x8;
    // Unlike `read_pad`, this moves the clock first, reads once and returns the buttons that are
    // left for the game.
    const auto read = [](u16 buttons, std::chrono::milliseconds later) {
        now += later;
        return extras::cutscene_skip_pad(buttons);
    };
    // The start button is held back until it is clear whether the press is short or long; other
    // buttons pass at once.
    EXPECT_EQ(read(start_button | other, 0ms), other);
    EXPECT_EQ(read(start_button, 499ms), 0);
    // Released after 499 ms, the press was a short one, so the game gets it now, after the fact.
    // 51 ms later it is over again.
    EXPECT_EQ(read(0, 0ms), start_button);
    EXPECT_EQ(read(0, 51ms), 0);

    EXPECT_EQ(read(back_button, 0ms), 0);
    EXPECT_EQ(read(back_button, 500ms), 0);
    EXPECT_GT(app::game_speed(), 1);
    *cutscene_bars_state = CutsceneBarsState::none;
    EXPECT_EQ(read(back_button, 1s), 0) << "still held, behind the cutscene";
    EXPECT_EQ(read(0, 0ms), 0);
    // Outside of cutscenes nothing is held back, whatever the duration.
    EXPECT_EQ(read(back_button, 3s), back_button);
    *cutscene_bars_state = CutsceneBarsState::closed;
    EXPECT_EQ(read(back_button, 0ms), back_button) << "pressed before the cutscene";
    read(0, 1s);

    EXPECT_EQ(read(start_button, 0ms), 0);
    EXPECT_EQ(read(start_button | back_button, 499ms), 0);
    // At 501 ms the hold has become a skip, so the second button's short press is dropped instead
    // of being handed on late.
    EXPECT_EQ(read(start_button, 2ms), 0) << "the thumb that brushed another button opens no menu";
}

TEST_F(CutsceneSkipTest, SoundWaitsForASlowPicture) {
    EXPECT_EQ(read_pad(start_button, 500ms), 16);
    // At speed 16 this frame is worth 4.8 seconds, and a reader within the frame sees more than
    // the longest step of them.
    EXPECT_GT(pass_frame(300ms), longest_step);  // who shows no frames may wait for this time
    // Each frame owes 20 ms x 16 = 0.32 seconds but can take only 0.15, so the picture falls
    // further behind until the speed has to drop.
    for (int i = 0; i < 30; ++i) {
        pass_frame(20ms);
    }
    EXPECT_LT(app::game_speed(), 16);
}

TEST_F(CutsceneSkipTest, GoesOnIntoTheNextPartOnly) {
    // The limit between two parts lies at two seconds of play: 1999 ms keep the fast-forward, 2001
    // ms forget it.
    for (const auto& [pause, speed] : {std::pair{1999ms, 16}, {2001ms, 1}}) {
        *cutscene_bars_state = CutsceneBarsState::closed;
        EXPECT_EQ(read_pad(start_button, 500ms), 16);
        *cutscene_bars_state = CutsceneBarsState::none;
        EXPECT_EQ(read_pad(0, pause), 1);
        *cutscene_bars_state = CutsceneBarsState::closed;
        // No button is down here, so a speed of 16 can only come from the part before.
        EXPECT_EQ(read_pad(0), speed);
    }
}

}  // namespace
