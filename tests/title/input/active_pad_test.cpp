// Which of the four controllers plays.
#include "title/input/active_pad.h"

#include "support/heap_test.h"
#include "support/stand_in.h"
#include "title/effects/screen/screen_fade.h"
#include "title/input/pad_port.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Checks how one of four controllers becomes the active one and what happens when it is
// disconnected. The fixture fills the controller table with connected devices and sets the active
// port to -1, which means that none is chosen. Tests write presses straight into the controls and
// call the selection once per simulated frame, then look at the returned device, the port, the
// game state and the message flag.
class ActivePadTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        for (Ptr<InputDevice>& pad : pad_controllers) {
            pad = heap_new<InputDevice>();
            pad->flags = InputDevice::is_connected;
            pad->control_count = PadControl::count;
            pad->controls = heap_new<InputControl>(PadControl::count);
        }
        *active_port = -1;
        stand_in(game_state_set, [](GameState state) { *game_state = state; });
    }

    static void press(int port, PadControl control = PadControl::a) {
        pad_controllers[port]->controls[control] = {.value = 1, .press = 1, .is_double_press = 1};
    }
};

TEST_F(ActivePadTest, TheFirstOneThatIsTouchedPlays) {
    *current_level = Level::frontend;
    active_pad_select();
    EXPECT_EQ(*active_port, -1);
    EXPECT_FALSE(*pad_message_is_shown);
    // Controller 1 is touched but not connected, so it is passed over; of 2 and 3, the lower one
    // wins.
    pad_controllers[1]->flags = 0;
    press(1);
    press(2);
    press(3);
    EXPECT_EQ(active_pad_select(), pad_controllers[2]);
    EXPECT_EQ(pad_controllers[2]->controls[PadControl::a].value, 1);
    press(0);
    EXPECT_EQ(active_pad_select(), pad_controllers[2]) << "the others do not matter any more";
}

TEST_F(ActivePadTest, PullingItOutPausesUntilOneIsTouched) {
    *current_level = Level::day_1;
    *game_state = GameState::playing;
    press(1);
    EXPECT_EQ(active_pad_select(), pad_controllers[1]);
    // The choice and the first ten rounds wipe the press, so the button that chose the controller
    // does not act in the game. The eleventh round leaves it in place.
    for (int i = 0; i < 11; ++i) {
        EXPECT_EQ(pad_controllers[1]->controls[PadControl::a].press, 0) << "it was pressed to be chosen";
        press(1);
        active_pad_select();
    }
    EXPECT_EQ(pad_controllers[1]->controls[PadControl::a].press, 1);
    EXPECT_FALSE(*pad_message_is_shown);

    pad_controllers[1]->flags = 0;
    // While the screen is black, a lost controller does not pause the game, and controller 0 is
    // returned meanwhile.
    screen_fade_start_to_black(0);
    press(1);
    EXPECT_EQ(active_pad_select(), pad_controllers[0]);
    EXPECT_EQ(*game_state, GameState::playing);
    screen_fade_start_to_picture(0);
    active_pad_select();
    EXPECT_EQ(*game_state, GameState::paused);
    EXPECT_TRUE(*pad_message_is_shown);
    EXPECT_EQ(*active_port, -1);

    press(3, PadControl::left_stick_x);
    EXPECT_EQ(active_pad_select(), pad_controllers[3]);
    EXPECT_FALSE(*pad_message_is_shown);
}

}  // namespace
