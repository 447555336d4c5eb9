// Pads are read in the console's order, and keep their places while others come and go.
#include "platform/pads.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <memory>

#include "platform/window.h"
#include "support/virtual_pad.h"

// Moves the buttons and sticks of virtual controllers and checks what the functions for pads make
// of them. Those keep things from call to call: which pad has which of the four places, presses
// that nobody has read yet, and the strength of the last rumble. Each test therefore depends on
// the order of its calls, and on pads that leave when their VirtualPad is destroyed.
TEST(PadsTest, ReadsEveryInput) {
    platform::Pad pad;
    EXPECT_FALSE(platform::read_pad(0, pad));

    VirtualPad hand;
    // The index is the place in pad.inputs. Places 6 and 7 belong to the triggers, which are axes
    // and get their values further down.
    const SDL_GameControllerButton buttons[] = {
        SDL_CONTROLLER_BUTTON_A,
        SDL_CONTROLLER_BUTTON_B,
        SDL_CONTROLLER_BUTTON_X,
        SDL_CONTROLLER_BUTTON_Y,
        SDL_CONTROLLER_BUTTON_RIGHTSHOULDER,
        SDL_CONTROLLER_BUTTON_LEFTSHOULDER,
        SDL_CONTROLLER_BUTTON_INVALID,
        SDL_CONTROLLER_BUTTON_INVALID,
        SDL_CONTROLLER_BUTTON_DPAD_UP,
        SDL_CONTROLLER_BUTTON_DPAD_DOWN,
        SDL_CONTROLLER_BUTTON_DPAD_LEFT,
        SDL_CONTROLLER_BUTTON_DPAD_RIGHT,
        SDL_CONTROLLER_BUTTON_START,
        SDL_CONTROLLER_BUTTON_BACK,
        SDL_CONTROLLER_BUTTON_LEFTSTICK,
        SDL_CONTROLLER_BUTTON_RIGHTSTICK,
    };
    for (u32 pressed = 0; pressed < 16; ++pressed) {
        if (buttons[pressed] == SDL_CONTROLLER_BUTTON_INVALID) {
            continue;
        }
        hand.set(buttons[pressed], true);
        ASSERT_TRUE(platform::read_pad(0, pad));
        // Looks at all 16 inputs, so that a button showing up in a second place is noticed too.
        for (u32 input = 0; input < 16; ++input) {
            EXPECT_EQ(pad.inputs[input], input == pressed ? 255 : 0) << pressed << ' ' << input;
        }
        hand.set(buttons[pressed], false);
    }

    hand.set(SDL_CONTROLLER_AXIS_TRIGGERLEFT, 32767);
    hand.set(SDL_CONTROLLER_AXIS_LEFTX, 20000);
    hand.set(SDL_CONTROLLER_AXIS_LEFTY, -32768);
    hand.set(SDL_CONTROLLER_AXIS_RIGHTY, 10000);
    ASSERT_TRUE(platform::read_pad(0, pad));
    EXPECT_EQ(pad.inputs[6], 255);
    EXPECT_EQ(pad.inputs[7], 0);
    EXPECT_EQ(pad.left_x, 20000);
    // Up is positive here, the other way round than in SDL. Turning -32768 round would give 32768,
    // one more than 16 bits with a sign can hold, so 32767 is expected.
    EXPECT_EQ(pad.left_y, 32767);
    EXPECT_EQ(pad.right_x, 0);
    EXPECT_EQ(pad.right_y, -10000);
}

TEST(PadsTest, AnyNewPressClosesAMessage) {
    const VirtualPad first;
    VirtualPad second;
    // Takes note of what is held before the press, and so makes the press below a new one.
    EXPECT_FALSE(platform::a_button_is_new());
    second.set(SDL_CONTROLLER_BUTTON_B, true);
    EXPECT_TRUE(platform::a_button_is_new());
    EXPECT_FALSE(platform::a_button_is_new()) << "it is only held";
}

TEST(PadsTest, ASlowGameMissesNoPress) {
    VirtualPad hand;
    platform::Pad pad;
    platform::read_pad(0, pad);
    hand.set(SDL_CONTROLLER_BUTTON_A, true);
    hand.set(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, 32767);
    // Any look at the pads notices the press, although only has_pad is called while it lasts.
    EXPECT_TRUE(platform::has_pad(0));
    hand.set(SDL_CONTROLLER_BUTTON_A, false);
    hand.set(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, -32768);
    // The first read still has to tell of the press that is over by then, the second of the
    // release.
    for (const u8 pressed : {255, 0}) {
        ASSERT_TRUE(platform::read_pad(0, pad));
        EXPECT_EQ(pad.inputs[0], pressed);
        EXPECT_EQ(pad.inputs[7], pressed);
    }
}

TEST(PadsTest, APressEndsWithItsPad) {
    {
        VirtualPad hand;
        EXPECT_TRUE(platform::has_pad(0));
        hand.set(SDL_CONTROLLER_BUTTON_A, true);
        // The press is noticed here but never read, and its pad leaves with it. The next pad gets
        // the same place and must not inherit it.
        EXPECT_TRUE(platform::has_pad(0));
    }
    VirtualPad next;
    platform::Pad pad;
    ASSERT_TRUE(platform::read_pad(0, pad));
    EXPECT_EQ(pad.inputs[0], 0);
}

TEST(PadsTest, FourPadsKeepTheirPlaces) {
    std::unique_ptr<VirtualPad> hands[5];
    platform::Pad pad;
    // Each pad holds its stick at 100 plus its number, so the result tells which pad has the
    // place; -1 means none.
    const auto held_at = [&](u32 place) { return platform::read_pad(place, pad) ? pad.left_x : -1; };
    for (s16 i = 0; i < 5; ++i) {
        hands[i] = std::make_unique<VirtualPad>();
        hands[i]->set(SDL_CONTROLLER_AXIS_LEFTX, static_cast<s16>(100 + i));
        EXPECT_EQ(held_at(static_cast<u32>(i)), i < 4 ? 100 + i : -1);
    }
    hands[1].reset();
    EXPECT_EQ(held_at(0), 100);
    EXPECT_EQ(held_at(1), 0) << "the fifth had to wait; before a pad is touched, nobody knows where its sticks are";
    // Any input is enough to learn the whole state, so the stick set long before now reads 104.
    hands[4]->set(SDL_CONTROLLER_BUTTON_A, true);
    EXPECT_EQ(held_at(1), 104);
    EXPECT_EQ(held_at(2), 102);
    hands[2].reset();
    // Nobody is waiting this time, so the place stays empty, and the fourth pad does not move up.
    EXPECT_EQ(held_at(2), -1);
    hands[2] = std::make_unique<VirtualPad>();
    EXPECT_EQ(held_at(2), 0);
    EXPECT_EQ(held_at(3), 103);
}

TEST(PadsTest, RumblesUntilToldOtherwise) {
    EXPECT_FALSE(platform::rumble_pad(0, 1, 1));
    VirtualPad hand;
    EXPECT_TRUE(platform::rumble_pad(0, 1000, 2000));
    // The same strengths again succeed but do not reach the pad, hence the single call counted
    // below.
    EXPECT_TRUE(platform::rumble_pad(0, 1000, 2000));
    EXPECT_EQ(hand.heavy, 1000);
    EXPECT_EQ(hand.light, 2000);
    EXPECT_EQ(hand.rumble_calls, 1u);
    EXPECT_TRUE(platform::rumble_pad(0, 0, 500));
    EXPECT_EQ(hand.heavy, 0);
    platform::release_pads();
    // The light motor was still at 500, so letting go of the pads has to stop it.
    EXPECT_EQ(hand.light, 0);
}

TEST(PadsTest, TheRightStickOfAnUnknownPadIsNoPairOfTriggers) {
    // As SDL guesses.
    SDL_GameControllerAddMapping("ff000000010000000100000000007601,USB pad,a:b0,b:b1,lefttrigger:a2,righttrigger:a3,");
    // This one also has a button for the right stick, and yet puts the triggers on axes 2 and 3.
    SDL_GameControllerAddMapping(
        "ff000000020000000200000000007601,Phone pad,a:b0,b:b1,rightstick:b14,lefttrigger:a2,righttrigger:a3,");
    for (const u16 kind : {1, 2}) {
        VirtualPad hand(kind);
        hand.set(SDL_CONTROLLER_AXIS_RIGHTX, 20000);  // the third axis
        platform::Pad pad;
        ASSERT_TRUE(platform::read_pad(0, pad));
        EXPECT_EQ(pad.right_x, 20000) << kind;
        // Taken literally, the mapping would make the left trigger of this axis.
        EXPECT_EQ(pad.inputs[6], 0) << kind;
    }
}

/// SDL3 below SDL2 keeps its list of pads from no second thread, and writes it when somebody takes such an event.
TEST(PadsTest, TheWindowTakesNoEventsOfPads) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // windows of other tests have events as well
    const auto look = [] {
        const VirtualPad hand;
        bool has_taken = false;
        platform::window_take_events(std::chrono::milliseconds(0), [&](const SDL_Event& event) {
            // These bounds take in the events of joysticks and of game controllers, which lie
            // between them.
            has_taken |= event.type >= SDL_JOYAXISMOTION && event.type < SDL_FINGERDOWN;
        });
        // The exit code is the verdict, 1 if an event was taken.
        std::_Exit(has_taken);
    };
    EXPECT_EXIT(look(), testing::ExitedWithCode(0), "");
}
