// Pad scripts, live lines and pulses, each on a clock of its own.
#include "app/pad_script.h"

#include <gtest/gtest.h>

#include <fstream>

#include <unistd.h>

using app::PadScript, app::PadState;

// Returns what the script makes of a copy of the state, so each call stands for itself.
static PadState play(PadScript& script, u32 pad, u32 time, PadState state = {}) {
    script.apply(pad, time, state);
    return state;
}

TEST(PadScriptTest, HoldsButtonsForTheirTime) {
    PadScript script;
    // A step is a time, its inputs and how long they are held, all in ms. Commas, spaces and line
    // breaks part the steps, and case does not matter. P2- means the second pad, which is number 1
    // here. Without a length a step lasts 150 ms, so the second one ends at 2150; 0xBB8 is 3000.
    script.parse("1000:a+start:500, 2000:P2-lup\n\t0xBB8:LRIGHT+lleft+rdown:10");
    ASSERT_EQ(script.steps.size(), 3u);
    EXPECT_EQ(play(script, 0, 999), PadState{});
    for (const u32 time : {1000, 1499}) {
        // The script adds to what the pad holds already: button 1 and Start make 0x11, and the
        // stick stays as it was.
        const PadState pad = play(script, 0, time, {.buttons = 1, .left = {5, 6}});
        EXPECT_EQ(pad.buttons, 0x11);
        EXPECT_EQ(pad.analog[app::PadA], 255);
        EXPECT_EQ(pad.left, (app::PadStick{5, 6}));
    }
    EXPECT_EQ(play(script, 0, 1500), PadState{});
    EXPECT_EQ(play(script, 1, 2149).left, (app::PadStick{0, 32767}));
    EXPECT_EQ(play(script, 1, 2150), PadState{});
    EXPECT_EQ(play(script, 0, 3000).left, (app::PadStick{32767, 0}));
    EXPECT_EQ(play(script, 0, 3000).right, (app::PadStick{0, -32767}));
    EXPECT_TRUE(script.has_steps_for(1));
    EXPECT_FALSE(script.has_steps_for(2));
}

TEST(PadScriptTest, SurvivesWrongTexts) {
    const struct {
        const char* text;
        std::size_t steps;
    } cases[] = {{"", 0},        {"a", 0},    {"5", 0},         {"5:", 1},
                 {"5:fly+a", 1}, {"5:a:", 1}, {"5:a:x 6:b", 1}, {"5:P9-a,,", 1}};
    // A step with unknown inputs still counts, but a length that cannot be read ends the reading:
    // of "5:a:x 6:b" only the first step is left.
    for (const auto& [text, steps] : cases) {
        PadScript script;
        script.parse(text);
        EXPECT_EQ(script.steps.size(), steps) << text;
    }
    PadScript full;
    // Each call adds to the steps of the one before, up to a limit of 256.
    for (u32 i = 0; i < 300; ++i) {
        full.parse("1:a");
    }
    EXPECT_EQ(full.steps.size(), 256u);
}

TEST(PadScriptTest, PlaysLinesAsTheyAreWritten) {
    char path[] = "/tmp/pad_live_XXXXXX";
    close(mkstemp(path));
    std::ofstream file(path);
    app::PadLive live(path);
    const auto held = [&](u32 pad, u32 time) {
        PadState state{};
        live.apply(pad, time, state);
        return std::string(state.analog[app::PadA] ? "a" : "") + (state.analog[app::PadB] ? "b" : "");
    };

    // A line counts only when its end has been written. The next write completes this one to
    // "a:100", as a tool that writes in pieces would.
    file << "a:" << std::flush;
    EXPECT_EQ(held(0, 0), "");
    EXPECT_FALSE(live.plays(0));
    file << "100\nb\r\n\nP2-b:300\n" << std::flush;
    // The file is looked at every 50 ms. From 50 on, a is held for its 100 ms, then comes a pause
    // of 200, then b from 350 to 500. The second pad has a queue of its own and starts its line at
    // once.
    EXPECT_EQ(held(0, 49), "");  // it has just looked
    EXPECT_EQ(held(0, 50), "a");
    EXPECT_TRUE(live.plays(0));
    EXPECT_EQ(held(1, 50), "b");
    EXPECT_EQ(held(0, 149), "a");
    EXPECT_EQ(held(0, 150), "");  // a pause
    EXPECT_EQ(held(0, 349), "");
    EXPECT_EQ(held(0, 350), "b");
    EXPECT_EQ(held(0, 500), "");
    EXPECT_EQ(held(1, 500), "");
    EXPECT_EQ(held(4, 500), "");

    file << "a\na\n" << std::flush;  // a slow game sees each press, and that it ends
    // A reading comes once a second, longer than press and pause together. Each press starts at
    // the reading that finds it and so is not skipped: readings 0 and 2 show a, and the one after
    // each shows it released.
    for (u32 reading = 0; reading < 5; ++reading) {
        EXPECT_EQ(held(0, 1000 * (reading + 1)), reading == 0 || reading == 2 ? "a" : "");
    }
    unlink(path);
}

TEST(PadScriptTest, PulsesHaveAPeriodAndAHold) {
    // Buttons, period and hold, in ms. A missing period, or one of 0, is 2000. A missing hold is
    // 250, but 50 for a period of 200, which is a quarter; a hold of 0 becomes a quarter too, 2000
    // / 4 = 500.
    const struct {
        const char* text;
        u32 buttons, period, hold;
    } cases[] = {{"0x10", 16, 2000, 250},   {"16,1000", 16, 1000, 250}, {"16,200", 16, 200, 50},
                 {"16,0,0", 16, 2000, 500}, {"1,100,40", 1, 100, 40},   {"x", 0, 2000, 250}};
    for (const auto& [text, buttons, period, hold] : cases) {
        const app::PadPulse pulse = app::PadPulse::parse(text);
        EXPECT_EQ(pulse.buttons, buttons) << text;
        EXPECT_EQ(pulse.period, period) << text;
        EXPECT_EQ(pulse.hold, hold) << text;
    }
    const app::PadPulse pulse{16, 100, 40};
    // 139 is 39 ms into the second period, within the hold of 40; at 140 the hold is over.
    EXPECT_TRUE(pulse.is_down(139));
    EXPECT_FALSE(pulse.is_down(140));
}
