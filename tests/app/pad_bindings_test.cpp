// The player gives another button to an input.
#include "app/pad_bindings.h"

#include "support/input_test.h"

using namespace std::chrono_literals;

// The capture belongs to the app and not to the fixture, so each test begins with one that is
// already listening and must leave none behind.
class PadBindingsTest : public testing::Test, protected InputDesk {
  protected:
    PadBindingsTest() {
        app::pad_capture_start();
        // A capture ignores what is held when it first looks. An empty pad here makes the next
        // press count.
        feed({});
    }
    ~PadBindingsTest() override {
        feed({});
        // Longer than the ten seconds after which a capture gives up, so one that a test left
        // waiting ends here.
        now += 11s;
        feed({});
        feed({});
    }

    /// Holds these inputs for a moment.
    static bool feed(std::initializer_list<app::PadInput> pressed) {
        app::PadInputs inputs{};
        for (const app::PadInput input : pressed) {
            inputs[input] = 255;
        }
        app::PadState pad{};
        app::set_inputs(pad, inputs);
        now += 10ms;
        // True means that the capture keeps this picture of the pad from the game.
        return app::pad_capture_feed(pad);
    }

    // Folds the decision and the button into one number: above 0 gives the button, 0 becomes -1
    // and -1 becomes -2, so neither can be mistaken for button 0. Reading a button also takes it
    // away, and a second call finds none.
    static s32 result() {
        u32 button = 0;
        const s32 decision = app::pad_capture_result(button);
        return decision > 0 ? static_cast<s32>(button) : decision - 1;  // -1: none yet, -2: cancelled
    }
    static constexpr s32 none_yet = -1, cancelled = -2;
};

TEST_F(PadBindingsTest, TakesTheFirstButtonThatIsPressedAndReleased) {
    // X is pressed first and released while A is still down, so X is taken; A never was a
    // candidate.
    feed({app::PadX});
    feed({app::PadA, app::PadX});
    EXPECT_EQ(result(), none_yet);
    feed({app::PadA});
    EXPECT_EQ(result(), app::PadX);
    EXPECT_EQ(result(), none_yet);
    EXPECT_TRUE(feed({app::PadA}));  // the game does not get the rest of the press
    EXPECT_TRUE(feed({}));
    EXPECT_FALSE(feed({app::PadA}));
}

TEST_F(PadBindingsTest, ATappedBIsTakenAndAHeldOneCancels) {
    feed({app::PadB});
    feed({});
    EXPECT_EQ(result(), app::PadB);
    feed({});

    app::pad_capture_start();
    feed({app::PadB});  // still held from the menu: not yet listening
    now += 2s;
    feed({app::PadB});
    EXPECT_EQ(result(), none_yet);
    feed({});
    feed({app::PadB});
    // B has been down for 980 + 10 = 990 ms at the next look and for 1000 ms at the one after,
    // which cancels.
    now += 980ms;
    feed({app::PadB});
    EXPECT_EQ(result(), none_yet);
    feed({app::PadB});
    EXPECT_EQ(result(), cancelled);
}

TEST_F(PadBindingsTest, AStuckButtonIsInNobodysWay) {
    app::pad_capture_start();
    // White is down from the first look to the last. It may neither be taken, nor hide Y, nor keep
    // the pad from the game for longer than one picture after the result.
    feed({app::PadWhite});
    feed({app::PadWhite, app::PadY});
    feed({app::PadWhite});
    EXPECT_EQ(result(), app::PadY);
    EXPECT_TRUE(feed({app::PadWhite}));
    EXPECT_FALSE(feed({app::PadWhite}));
}

TEST_F(PadBindingsTest, EscapeAndPatienceCancel) {
    press(platform::key::Escape);
    feed({});
    EXPECT_EQ(result(), cancelled);
    release(platform::key::Escape);
    feed({});

    app::pad_capture_start();
    feed({});
    // The looks come about 9 and 10 seconds after the start; only the second is too late.
    now += 9s;
    feed({});
    EXPECT_EQ(result(), none_yet);
    now += 1s;
    feed({});
    EXPECT_EQ(result(), cancelled);
}

TEST_F(PadBindingsTest, InputsTradeTheirButtons) {
    // Without the trade only A changes, and both inputs read Start. With it, the input that had
    // the wanted button gets the old one: A takes B, and B gets Start.
    app::pad_map_set(app::PadA, app::PadStart, false);
    EXPECT_EQ(app::pad_map_get(app::PadA), app::PadStart);
    EXPECT_EQ(app::pad_map_get(app::PadStart), app::PadStart);
    app::pad_map_set(app::PadA, app::PadB, true);
    EXPECT_EQ(app::pad_map_get(app::PadA), app::PadB);
    EXPECT_EQ(app::pad_map_get(app::PadB), app::PadStart);
    // 16 is outside the map, as a button and as an input: setting it changes nothing, and reading
    // it gives 0.
    app::pad_map_set(app::PadA, 16, false);
    app::pad_map_set(16, app::PadA, false);
    EXPECT_EQ(app::pad_map_get(app::PadA), app::PadB);
    EXPECT_EQ(app::pad_map_get(16), 0u);
    app::pad_map_reset();
    EXPECT_EQ(app::pad_map_get(app::PadB), app::PadB);
    EXPECT_STREQ(app::pad_input_label(app::PadBlack), "RB (Black)");
    EXPECT_STREQ(app::pad_input_label(16), "?");
}
