// Pads, from the ports to the controls, presses and rumble of the game.
#include "title/input/pad_port.h"

#include <memory>

#include "hle/system_calls.h"
#include "support/heap_test.h"
#include "support/input_test.h"
#include "support/stand_in.h"
#include "support/virtual_pad.h"
#include "title/effects/screen/screen_fade.h"
#include "title/input/active_pad.h"
#include "title/input/controller_mapping.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Takes input from virtual pads, keyboard and mouse through the port poll into a device's
// controls, and rumble back the other way. The fixture builds one controller on port 1. Some tests
// plug in virtual pads and call poll, which updates the ports before the game reads them; others
// write to the port's fields and skip the poll. In both cases controller_update then turns port
// data into values, presses and flags, so it has to come after the input changes.
class PadTest : public HeapTest, protected InputDesk {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        hle::port_poller_started = true;  // the tests poll themselves
        controller_mapping_start();
        controller = controller_create(0, 1);
        ASSERT_TRUE(controller);
        pad = controller->pad;
    }
    void TearDown() override {
        // Open pads outlive a test unless they are closed here, before the heap that holds the
        // game's data goes away.
        for (u32 port = 0; port < 4; ++port) {
            hle::xinput_close(pad_ports[port].handle);
        }
        HeapTest::TearDown();
    }

    static void poll() {
        hle::update_ports();
        pad_port_poll_frame();
    }

    Ptr<InputDevice> controller;
    Ptr<PadPort> pad;
};

TEST_F(PadTest, PadsArePluggedInAndPulledOut) {
    poll();
    EXPECT_TRUE(pad_ports[0].is_inserted);  // the keyboard
    EXPECT_FALSE(pad->is_inserted);
    // Port 0 already serves the keyboard. Of these two pads, the second is the one that reaches
    // port 1, where the controller reads.
    auto first = std::make_unique<VirtualPad>(), second = std::make_unique<VirtualPad>();
    poll();
    EXPECT_TRUE(pad->is_inserted);
    EXPECT_TRUE(pad->handle);
    EXPECT_EQ(pad->capabilities.type, 1);
    second->set(SDL_CONTROLLER_BUTTON_DPAD_UP, true);
    // SDL counts the vertical axis downwards, so its lowest value is a stick pushed fully up,
    // which the game sees as 1.
    second->set(SDL_CONTROLLER_AXIS_LEFTY, -32768);
    poll();
    // The flag marks just the poll in which the pad arrived; the controller counts as connected
    // beyond that.
    EXPECT_FALSE(pad->is_inserted);
    controller_update(controller);
    EXPECT_TRUE(controller->flags & InputDevice::is_connected);
    EXPECT_EQ(controller->controls[PadControl::up].value, 1);
    EXPECT_EQ(controller->controls[PadControl::up].press, 1);
    EXPECT_FLOAT_EQ(controller->controls[PadControl::left_stick_y].value, 1);

    // This handle marks a place in the numbering. Had the rumble request made an event of its own,
    // the next number would be open and closing it would succeed.
    const u32 handle = hle::sdk_event_create(nullptr, false, false, nullptr);
    // A strength of 2 is more than full and ends at the motors' highest value, 0xFFFF.
    controller_set_channel(controller, 0, 2, 1);
    EXPECT_EQ(second->heavy, 0xFFFF);
    EXPECT_EQ(second->light, 0xFFFF);
    controller_stop_channels(controller);
    EXPECT_EQ(second->heavy, 0);
    EXPECT_EQ(controller->rumble_channels->strength, 0);
    EXPECT_FALSE(hle::sdk_handle_close(handle + 1)) << "the request for rumble keeps its event";
    hle::sdk_handle_close(handle);

    second.reset();
    poll();
    EXPECT_TRUE(pad->is_removed);
    EXPECT_FALSE(pad->handle);
    poll();
    // Removal, too, is reported for a single poll.
    EXPECT_FALSE(pad->is_removed);
    controller_update(controller);
    EXPECT_FALSE(controller->flags & InputDevice::is_connected);
}

TEST_F(PadTest, WhoPullsHisPadOutGoesOnWithAKey) {
    std::ranges::fill(pad_controllers, nullptr);
    pad_controllers[1] = controller;
    *active_port = -1;
    *current_level = Level::day_1;
    *game_state = GameState::playing;
    stand_in(game_state_set, [](GameState state) { *game_state = state; });
    screen_fade_start_to_picture(0);
    // One frame as the game runs it: the ports are read first, so that the choice of the active
    // pad sees fresh input.
    const auto look = [] {
        poll();
        active_pad_update();
    };
    auto hand = std::make_unique<VirtualPad>();
    look();
    hand->set(SDL_CONTROLLER_BUTTON_A, true);
    look();
    EXPECT_EQ(*active_port, 0);
    hand.reset();
    look();
    look();
    EXPECT_EQ(*game_state, GameState::paused);
    EXPECT_TRUE(*pad_message_is_shown);

    // The keyboard feeds port 0 as well, so a key brings back the same port after the pad is gone.
    press(platform::key::Space);
    look();
    look();
    EXPECT_EQ(*active_port, 0);
    EXPECT_FALSE(*pad_message_is_shown);
}

TEST_F(PadTest, TheViewTurnsAsFastAsTheMouse) {
    const Ptr<InputDevice> first = controller_create(0, 0);
    pad_controllers[0] = first;
    *active_port = 0;
    poll();
    // Moving 1 pixel in 10 milliseconds is 100 pixels a second, which gives 100 / 1300 or about
    // 0.077. 20 pixels would give 1.54 and are held at 1. Twenty steps give the speed time to
    // settle before it is read.
    for (const s32 pixels : {1, 4, -10, 20}) {  // every hundredth of a second
        for (int i = 0; i < 20; ++i) {
            move_mouse(pixels, 0);
            now += std::chrono::milliseconds(10);
            poll();
        }
        controller_update(first);
        constexpr f32 full = 1300;  // pixels a second
        EXPECT_NEAR(first->controls[PadControl::right_stick_x].value,
                    std::clamp(static_cast<f32>(pixels) * 100 / full, -1.0f, 1.0f), 0.001);
    }
}

TEST_F(PadTest, EachPortHasOneDevice) {
    // The fixture's controller already holds port 1, so this one gets no pad. Updating it and
    // making it rumble must still work without one.
    const Ptr<InputDevice> second = controller_create(0, 1);
    EXPECT_FALSE(second->pad);
    controller_update(second);
    controller_set_channel(second, 0, 1, 1);
    // Ports run from 0 to 3, so 4 gives a device without a pad. In the next line the first
    // argument is a kind for which no controls are made.
    EXPECT_FALSE(controller_create(0, 4)->pad);
    EXPECT_FALSE(controller_create(3, 2)->controls);
    EXPECT_TRUE(controller_create(0, 2)->pad);
}

TEST_F(PadTest, ControlsFollowThePad) {
    pad->buttons = PadPort::start | PadPort::right_stick;
    const u8 pressures[] = {255, 0, 51, 102, 153, 204, 32, 255};
    std::ranges::copy(pressures, pad->pressures);
    pad->right_x = -32768;
    pad->right_y = 32767;
    // Reading without controller_update skips the dead zones. A pressure is divided by 255, so 51
    // gives 0.2 and 204 gives 0.8, and the two ends of a stick axis give -1 and 1. Controls
    // without input must stay 0.
    pad_device_read(controller);
    const f32 values[PadControl::count] = {0, 0, -1, 1, 1, 0,    0.8f, 32 / 255.0f, 0.6f, 1, 0,
                                           0, 0, 0,  1, 0, 0.4f, 0.2f, 0,           1,    0, 0};
    for (u32 i = 0; i < PadControl::count; ++i) {
        EXPECT_NEAR(controller->controls[i].value, values[i], 1e-4) << i;
    }
}

TEST_F(PadTest, DeadZonesAreCutOffAndTheRestIsSpread) {
    constexpr f32 dead_zone = 0.25f;
    // Type 0 shapes a stick by its length: (0.15, -0.2) is 0.25 long and falls into the dead zone,
    // and (1, -1) is shortened to length 1. Type 1 treats the axis alone. Past the dead zone the
    // rest is spread over the full range: 0.625 gives (0.625 - 0.25) / 0.75 = 0.5.
    const struct {
        f32 x, y, shaped_x, shaped_y;  // of a stick
        f32 axis, shaped_axis;
    } cases[] = {
        {0, 0, 0, 0, 0, 0},
        {0.25f, 0, 0, 0, 0.25f, 0},
        {0.15f, -0.2f, 0, 0, -0.25f, 0},
        {1, 0, 1, 0, 1, 1},
        {0, -0.625f, 0, -0.5f, -0.625f, -0.5f},
        {0.6f, 0.8f, 0.6f, 0.8f, -1, -1},
        {1, -1, 0.7071068f, -0.7071068f, 0.4f, 0.2f},
    };
    for (u32 i = 0; i < PadControl::count; ++i) {
        controller->controls[i].dead_zone = dead_zone;
    }
    const auto raw = [](f32 value) { return static_cast<s16>(value * 32767); };
    for (const auto& one : cases) {
        pad->left_x = raw(one.x);
        pad->left_y = raw(one.y);
        controller->type = 0;
        controller_update(controller);
        EXPECT_NEAR(controller->controls[PadControl::left_stick_x].value, one.shaped_x, 1e-4) << one.x << ' ' << one.y;
        EXPECT_NEAR(controller->controls[PadControl::left_stick_y].value, one.shaped_y, 1e-4) << one.x << ' ' << one.y;
        pad->left_x = raw(one.axis);
        controller->type = 1;
        controller_update(controller);
        EXPECT_NEAR(controller->controls[PadControl::left_stick_x].value, one.shaped_axis, 1e-4) << one.axis;
    }
    // A dead zone of 1 leaves a range of 0 to spread over, so this guards against a division by
    // zero.
    controller->controls[PadControl::left_stick_x].dead_zone = 1;
    pad->left_x = 32767;
    controller_update(controller);
    EXPECT_EQ(controller->controls[PadControl::left_stick_x].value, 0);
}

TEST_F(PadTest, PressesAreFoundAndCountedTwiceInShortTime) {
    const InputControl& control = controller->controls[PadControl::up];
    const auto press_at = [&](f32 time, bool is_down) {
        *frame_clock_seconds = time;
        pad->buttons = is_down ? PadPort::up : 0;
        controller_update(controller);
        return std::pair<int, int>(control.press, control.is_double_press);
    };
    // The second press comes half the allowed time after the first and counts as double. The third
    // comes two and a half times the allowed time after the second, too late to count.
    const f32 soon = 1 + *double_press_time / 2, late = 1 + 3 * *double_press_time;
    EXPECT_EQ(press_at(1, true), std::pair(1, 0));
    // A button that stays down is not pressed anew.
    EXPECT_EQ(press_at(1, true), std::pair(0, 0));
    EXPECT_EQ(press_at(1, false), std::pair(0, 0));
    EXPECT_EQ(press_at(soon, true), std::pair(1, 1));
    EXPECT_EQ(press_at(soon, false), std::pair(0, 0));
    EXPECT_EQ(press_at(late, true), std::pair(1, 0));
    // The left stick's horizontal axis is the first control; pushing it fully left counts as a
    // press with a negative sign.
    pad->left_x = -32768;
    press_at(late, true);
    EXPECT_EQ(controller->controls->press, -1);
}

TEST_F(PadTest, WhatWasRecordedIsPlayedAgain) {
    constexpr u32 frames = 300;
    controller->flags = InputDevice::records;
    for (u32 frame = 0; frame < frames; ++frame) {
        pad->buttons = frame % 3 == 0 ? PadPort::up : 0;
        // Pressures run from 50 to 249, so they fit a byte and stay above the dead zone of 0.1
        // that the playback check reckons with.
        pad->pressures[PadPort::a] = static_cast<u8>(frame % 200 + 50);
        controller_update(controller);
    }
    const u32 size = controller->recording_offset;
    // A frame takes 8 bytes, and the 100 frames with the button down take 4 more: 2400 + 400 =
    // 2800.
    EXPECT_EQ(size, frames * 8 + frames / 3 * 4);
    EXPECT_EQ(controller->recording_capacity % 1024, 0u);

    controller->flags = InputDevice::plays_recording;
    controller->recording_offset = 0;
    // The last frame loses half of its 8 bytes. Its pressure must then read as 0 instead of coming
    // from beyond the end.
    controller->recording_capacity = size - 4;  // cut off within the last frame
    pad->buttons = 0;
    // One frame more than was recorded, to see that playback past the end gives released controls.
    for (u32 frame = 0; frame < frames + 1; ++frame) {
        controller_update(controller);
        const f32 pressure = frame < frames - 1 ? (frame % 200 + 50) / 255.0f : 0;
        EXPECT_EQ(controller->controls[PadControl::up].value, frame < frames && frame % 3 == 0) << frame;
        EXPECT_NEAR(controller->controls[PadControl::a].value, pressure ? (pressure - 0.1f) / 0.9f : 0, 1e-5) << frame;
    }
}

TEST_F(PadTest, RumbleEndsAfterItsTime) {
    // A handle other than 0 makes the port count as open, so that rumble is accepted without a
    // virtual pad.
    pad->handle = 1;
    const RumbleChannel& channel = *controller->rumble_channels;
    *frame_clock_seconds = 10;
    controller_set_channel(controller, 0, 0.5f, 2);
    controller_set_channel(controller, 1, 1, 1);  // there is none
    // Started at 10 for 2 seconds, the rumble still runs at exactly 12 and is off at 12.1. The
    // call for channel 1 must leave channel 0 at 0.5.
    for (const auto& [time, strength] : {std::pair(12.0f, 0.5f), {12.1f, 0.0f}}) {
        *frame_clock_seconds = time;
        controller_update(controller);
        EXPECT_EQ(channel.strength, strength);
    }
}

}  // namespace
