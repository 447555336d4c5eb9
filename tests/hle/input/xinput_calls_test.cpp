// The controller calls as the title makes them: by address, in any order, while pads come and go.
#include "hle/input/xinput_calls.h"

#include <functional>
#include <memory>

#include "app/menu_input.h"
#include "app/pad_bindings.h"
#include "kernel/dispatcher.h"
#include "support/guest_test.h"
#include "support/input_test.h"
#include "support/virtual_pad.h"
#include "title/input/active_pad.h"

using hle::PadReport;

// The library's entries for 32-bit code.
static constexpr Original<void(u32, u32), Stdcall> devices_init{0x1F4543};
static constexpr Original<u32(u32 type, u32 port, u32 slot, u32 polling), Stdcall> open_pad{0x1F4FE2};
static constexpr Original<void(u32), Stdcall> close_pad{0x1F5038};
// The calls on a handle answer 0 for success, 6 for an invalid handle and 1167 for a device that
// is not connected.
static constexpr Original<u32(u32, Ptr<hle::PadCapabilities>), Stdcall> get_capabilities{0x1F5044};
static constexpr Original<u32(u32, Ptr<PadReport>), Stdcall> get_state{0x1F521C};
static constexpr Original<u32(u32, Ptr<hle::PadFeedback>), Stdcall> set_rumble{0x1F528F};
static constexpr Original<u32(u32), Stdcall> get_devices{0x1F52E9};
static constexpr Original<u32(u32, u32&, u32&), Stdcall> get_device_changes{0x1F530B};

// The title names the type of device by this address; any other does not open a pad.
static constexpr u32 gamepad = 0x1F422C;

// Calls the library's entries by address as the title does, with virtual pads, keys and a clock,
// now, that the tests move by hand. The ports, the open handles and the leading port are global,
// so SetUp closes the handles, forgets the ports and gives the lead to port 0. A test plugs pads
// in and out by creating and destroying VirtualPad objects, and polls the ports itself.
class XInputTest : public GuestTest, protected InputDesk {
  protected:
    void SetUp() override {
        GuestTest::SetUp();
        hle::port_poller_started = true;  // the tests poll themselves
        close_pads();                     // titles of other tests have opened some
        devices_init(0, 0);
        *title::active_port = 0;
    }
    void TearDown() override {
        close_pads();
        app::note_first_pad(true);
    }
    // Goes through all 32 handles, from 0x5ADE0010 to 0x5ADE0200 in steps of 16, whether they are
    // open or not.
    static void close_pads() {
        for (u32 slot = 0; slot < 32; ++slot) {
            close_pad(0x5ADE0010 + 16 * slot);
        }
    }

    // One bit for each port: 1 is port 0, 2 is port 1.
    struct Changes {
        u32 insertions, removals;
        bool operator==(const Changes&) const = default;
    };
    static Changes poll() {
        hle::update_ports();
        // The 77s would remain if the call did not write both values.
        Changes changes{77, 77};
        const u32 has_changes = get_device_changes(gamepad, changes.insertions, changes.removals);
        // The result has to be 1 exactly when one of the two values is not 0.
        EXPECT_EQ(has_changes, changes != Changes{});
        return changes;
    }
};

TEST_F(XInputTest, HandlesAreGivenAndTakenBack) {
    const GuestLocal<PadReport> report;
    // Ports go from 0 to 3. Here and for an unknown type, 0 stands for no handle.
    EXPECT_EQ(open_pad(gamepad, 4, 0, 0), 0u);
    EXPECT_EQ(open_pad(gamepad + 4, 0, 0, 0), 0u);
    for (u32 slot = 0; slot < 32; ++slot) {
        EXPECT_EQ(open_pad(gamepad, 0, 0, 0), 0x5ADE0010 + 16 * slot);
    }
    EXPECT_EQ(open_pad(gamepad, 0, 0, 0), 0u);
    close_pad(0x5ADE0030);
    // Closing twice must not disturb the slots, and the closed handle stays invalid until it is
    // given out again.
    close_pad(0x5ADE0030);
    // In turn: null, the value below the first handle, one between two handles, the closed one,
    // the value behind the last, and all bits set.
    for (const u32 wrong : {0u, 0x5ADE0000u, 0x5ADE0011u, 0x5ADE0030u, 0x5ADE0210u, ~0u}) {
        EXPECT_EQ(get_state(wrong, report), 6u);
        EXPECT_EQ(get_capabilities(wrong, nullptr), 6u);
        close_pad(wrong);
    }
    // The lowest free slot is the one closed above, and the wrong handles freed no slot before it.
    EXPECT_EQ(open_pad(gamepad, 0, 0, 0), 0x5ADE0030u);
}

TEST_F(XInputTest, PadsComeAndGo) {
    const GuestLocal<PadReport> report;
    EXPECT_EQ(poll(), (Changes{1, 0}));  // the keyboard
    EXPECT_EQ(poll(), (Changes{0, 0}));
    auto first = std::make_unique<VirtualPad>();
    auto second = std::make_unique<VirtualPad>();
    // The first pad takes over port 0, which the keyboard already held, so only port 1 is new.
    EXPECT_EQ(poll(), (Changes{2, 0}));
    const u32 handle = open_pad(gamepad, 1, 0, 0);
    EXPECT_EQ(get_state(handle, report), 0u);
    EXPECT_EQ(get_capabilities(handle, nullptr), 0u);

    second.reset();
    // The reading notices the missing pad by itself, without a poll before it.
    EXPECT_EQ(get_state(handle, report), 1167u);
    EXPECT_EQ(get_capabilities(handle, nullptr), 1167u);
    second = std::make_unique<VirtualPad>();
    EXPECT_EQ(poll(), (Changes{2, 2}));  // put back before the next poll
    // The handle belongs to the port and works again with the new pad.
    EXPECT_EQ(get_state(handle, report), 0u);

    VirtualPad third, fourth;
    hle::update_ports();
    // Bits 1 + 2 + 4 + 8 for four ports. Asking for the devices also settles the changes, so the
    // poll after it finds none.
    EXPECT_EQ(get_devices(gamepad), 15u);
    EXPECT_EQ(poll(), (Changes{0, 0}));  // the title knows these ports
}

TEST_F(XInputTest, ReadsThePadAndCountsItsChanges) {
    const GuestLocal<PadReport> report;
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    const u32 other = open_pad(gamepad, 0, 0, 0);
    VirtualPad hand;
    EXPECT_EQ(get_state(handle, report), 0u);
    EXPECT_EQ(report->packet, 0u);
    hand.set(SDL_CONTROLLER_BUTTON_A, true);
    hand.set(SDL_CONTROLLER_AXIS_LEFTX, 16384);
    // The second reading brings nothing new, so the packet number must stay.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(get_state(handle, report), 0u);
        EXPECT_EQ(report->packet, 1u);
    }
    EXPECT_EQ(report->state.analog[app::PadA], 255);
    // Half the way less the dead zone of 0.1 is 0.4; divided by 0.9 and 0.65 that is about 0.684,
    // or 22405.
    EXPECT_NEAR(report->state.left.x, 32767 * (0.5 - 0.1) / 0.9 / 0.65, 2);  // dead zone, and the console's short way
    VirtualPad second;
    // Reading another port must not replace what the game gets from the first pad.
    EXPECT_EQ(get_state(open_pad(gamepad, 1, 0, 0), report), 0u);
    u16 buttons;
    u8 a, b;
    app::read_game_pad(buttons, a, b);
    EXPECT_EQ(a, 255) << "the first pad's";

    app::menu_is_open = true;
    EXPECT_EQ(get_state(handle, report), 0u);
    // With the menu open the game sees a pad at rest, and letting go counts as a change, hence
    // packet 2.
    EXPECT_EQ(report->state, app::PadState{});
    EXPECT_EQ(report->packet, 2u);
    EXPECT_EQ(get_state(other, report), 0u);
    // Each handle counts for itself. This one has seen nothing but a pad at rest.
    EXPECT_EQ(report->packet, 0u);
    EXPECT_EQ(get_state(handle, nullptr), 0u);
}

TEST_F(XInputTest, ATapLastsUntilAStepOfTheGameSeesIt) {
    const GuestLocal<PadReport> report;
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    VirtualPad hand;
    hand.set(SDL_CONTROLLER_BUTTON_A, true);
    get_state(handle, report);
    // The button is up again before the next reading, which still has to show it. Only when
    // shortest_press has passed does it end.
    hand.set(SDL_CONTROLLER_BUTTON_A, false);
    for (const u8 pressed : {255, 0}) {
        get_state(handle, report);
        EXPECT_EQ(report->state.analog[app::PadA], pressed);
        now += app::shortest_press;
    }
}

TEST_F(XInputTest, TwoQuickTapsAreTwoPresses) {
    const GuestLocal<PadReport> report;
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    VirtualPad hand;
    get_state(handle, report);
    const std::function<void()> taps[] = {
        [] {
            // Down and up come between two readings, so neither reading finds the key held.
            press(platform::key::Space);
            release(platform::key::Space);
        },
        [&] {
            for (const bool is_down : {true, false}) {
                hand.set(SDL_CONTROLLER_BUTTON_A, is_down);
                platform::has_pad(0);  // hears of it
            }
        },
    };
    for (const auto& tap : taps) {
        u32 presses = 0;
        // Ten pictures of 33 milliseconds leave time for both presses and the pause between them;
        // the taps come in the first two.
        for (int picture = 0, before = 0; picture < 10; ++picture) {
            if (picture < 2) {
                tap();
            }
            get_state(handle, report);
            const int pressure = report->state.analog[app::PadA];
            // Counts the changes from no pressure to some. Two taps that ran together would count
            // as one.
            presses += pressure > before;
            before = pressure;
            now += std::chrono::milliseconds(33);
        }
        EXPECT_EQ(presses, 2u);
    }
}

TEST_F(XInputTest, AShortPauseLastsUntilAStepOfTheGameSeesIt) {
    constexpr std::chrono::milliseconds picture(5);
    const GuestLocal<PadReport> report;
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    const auto is_pressed = [&] {
        // The clock moves before the reading, so a key event lies one picture earlier than the
        // reading that follows it.
        now += picture;
        get_state(handle, report);
        return report->state.analog[app::PadA] != 0;
    };
    press(platform::key::Space);
    for (int i = 0; i < 50; ++i) {
        EXPECT_TRUE(is_pressed());
    }
    release(platform::key::Space);
    // The press has lasted far longer than the shortest one, so its end shows at once.
    EXPECT_FALSE(is_pressed());
    press(platform::key::Space);
    const auto begin = now;
    while (!is_pressed() && now - begin < std::chrono::seconds(1)) {
    }
    // The pause counts from the release, one picture before begin, which is why that picture is
    // taken off.
    EXPECT_EQ(now - begin, app::shortest_pause - picture);
    release(platform::key::Space);
}

TEST_F(XInputTest, AFingerThatTremblesPressesATriggerOnce) {
    const GuestLocal<PadReport> report;
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    VirtualPad hand;
    const auto pull = [&](int way) {
        // Turns 0 to 255 into the axis from -32768 upwards, 256 for each step: 100 becomes -7168.
        hand.set(SDL_CONTROLLER_AXIS_TRIGGERRIGHT, static_cast<s16>(2 * 128 * way - 32768));
        get_state(handle, report);
        // Three readings make up one shortest press, so a short pull is still held at the next
        // reading.
        now += app::shortest_press / 3;
        return int{report->state.analog[app::PadRightTrigger]};
    };
    EXPECT_EQ(pull(0), 0);
    EXPECT_NEAR(pull(100), 100, 1) << "the game knows by itself what a press is";
    for (int i = 0; i < 20; ++i) {
        // The finger swings between 125 and 131, and the game must see a steady pressure without a
        // second press.
        EXPECT_NEAR(pull(i % 3 ? 125 : 131), 130, 2);
    }
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(pull(0), 0);
    }
    const int touch = pull(200);
    // The pull has lasted a third of the shortest press, so it is prolonged, and with its own
    // pressure instead of a full one.
    EXPECT_EQ(pull(0), touch) << "a light tap stays light";
}

TEST_F(XInputTest, WhatIsPressedInTheOverlayBecomesNoBinding) {
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    VirtualPad hand;
    app::pad_capture_start();
    get_state(handle, nullptr);
    u32 button = 0;
    // The same press is made with the overlay open and then closed; only the second may end the
    // capture.
    for (const bool overlay_is_open : {true, false}) {
        app::menu_is_open = overlay_is_open;
        for (const bool is_held : {true, false}) {
            hand.set(SDL_CONTROLLER_BUTTON_Y, is_held);
            now += app::shortest_press;
            get_state(handle, nullptr);
        }
        EXPECT_EQ(app::pad_capture_result(button), !overlay_is_open);
    }
    EXPECT_EQ(button, app::PadY);
    get_state(handle, nullptr);
}

TEST_F(XInputTest, TheKeyboardStepsInForTheFirstPad) {
    const GuestLocal<PadReport> report;
    // Even with this setting off, the keyboard serves the first port as long as it has no pad.
    app::settings().keyboard_mouse = false;
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    press(platform::key::Space);
    EXPECT_EQ(get_state(handle, report), 0u);
    EXPECT_EQ(report->state.analog[app::PadA], 255);
    VirtualPad hand;
    EXPECT_EQ(get_state(handle, report), 0u);
    // The key is still held, but the port belongs to the pad now.
    EXPECT_EQ(report->state.analog[app::PadA], 0);
}

TEST_F(XInputTest, APadThatIsPulledOutIsMissedUntilAKeyIsPressed) {
    auto hand = std::make_unique<VirtualPad>();
    EXPECT_EQ(poll(), (Changes{1, 0}));
    const u32 handle = open_pad(gamepad, 0, 0, 0);
    hand->set(SDL_CONTROLLER_BUTTON_A, true);
    // The pad has to be read in use first: the missing pad is reported because the player was
    // holding it.
    EXPECT_EQ(get_state(handle, nullptr), 0u);
    hand.reset();
    EXPECT_EQ(get_state(handle, nullptr), 1167u);
    EXPECT_EQ(poll(), (Changes{0, 1}));
    press(platform::key::Space);
    // The key brings the keyboard into the empty port, which the title sees as a new device on the
    // same handle.
    EXPECT_EQ(poll(), (Changes{1, 0}));
    EXPECT_EQ(get_state(handle, nullptr), 0u);
}

TEST_F(XInputTest, WhoPlaysByKeysMissesNoPadThatFallsAsleep) {
    const VirtualPad other;
    auto leading = std::make_unique<VirtualPad>();
    *title::active_port = 1;
    const u32 handle = open_pad(gamepad, 1, 0, 0);
    leading->set(SDL_CONTROLLER_BUTTON_A, true);
    EXPECT_EQ(get_state(handle, nullptr), 0u);
    // The key is now what was used last, so the loss of the leading pad must not interrupt the
    // game, although this is not port 0.
    press(platform::key::Space);
    leading.reset();
    EXPECT_EQ(get_state(handle, nullptr), 0u);
}

TEST_F(XInputTest, TheKeyboardMakesWayForAPadInAnotherPort) {
    auto first = std::make_unique<VirtualPad>();
    VirtualPad second;
    const u32 handles[] = {open_pad(gamepad, 0, 0, 0), open_pad(gamepad, 1, 0, 0)};
    EXPECT_EQ(get_state(handles[1], nullptr), 0u);
    press(platform::key::Space);
    first.reset();
    EXPECT_EQ(get_state(handles[0], nullptr), 0u);
    // Using the pad in port 1 shows that the player has changed over, so the keyboard gives up
    // port 0 and the title learns that its pad is gone.
    second.set(SDL_CONTROLLER_BUTTON_START, true);
    EXPECT_EQ(get_state(handles[1], nullptr), 0u);
    EXPECT_EQ(get_state(handles[0], nullptr), 1167u);
}

TEST_F(XInputTest, KeysGoAlongWithThePadThatLeads) {
    const GuestLocal<PadReport> report;
    const VirtualPad first, second;
    const u32 handles[] = {open_pad(gamepad, 0, 0, 0), open_pad(gamepad, 1, 0, 0)};
    press(platform::key::Space);
    for (const s32 leading : {0, 1}) {
        *title::active_port = leading;
        for (const s32 port : {0, 1}) {
            EXPECT_EQ(get_state(handles[port], report), 0u);
            // Both pads are at rest, so a pressed A can only come from the key, and it may reach
            // just the port that leads.
            EXPECT_EQ(report->state.analog[app::PadA] != 0, port == leading);
        }
    }
}

TEST_F(XInputTest, TheLeadGoesToThePadThatIsUsed) {
    VirtualPad first;
    auto second = std::make_unique<VirtualPad>();
    const u32 handles[] = {open_pad(gamepad, 0, 0, 0), open_pad(gamepad, 1, 0, 0)};
    const auto read = [&] {
        // Lets a press or its end last long enough to count before both ports are read.
        now += app::shortest_press;
        for (const u32 handle : handles) {
            get_state(handle, nullptr);
        }
        return *title::active_port;
    };
    const auto leading_after = [&](VirtualPad& hand, SDL_GameControllerButton button = SDL_CONTROLLER_BUTTON_A) {
        hand.set(button, true);
        read();
        hand.set(button, false);
        // The first reading takes in the release, and the last one shows the lead after things
        // have settled.
        read();
        return read();
    };
    *title::active_port = -1;
    EXPECT_EQ(leading_after(*second), -1) << "the title chooses by itself";
    *title::active_port = 0;
    // The ordinary button is enough here, because no pad has earned the lead yet. Later a pad that
    // leads gives it up only to the start button, and only while none of its own buttons is held.
    EXPECT_EQ(leading_after(*second), 1) << "only a key had chosen the first";
    EXPECT_EQ(leading_after(first), 1) << "another one that lies there is touched";
    second->set(SDL_CONTROLLER_BUTTON_A, true);
    read();
    EXPECT_EQ(leading_after(first, SDL_CONTROLLER_BUTTON_START), 1) << "the player holds the second";
    second->set(SDL_CONTROLLER_BUTTON_A, false);
    read();
    EXPECT_EQ(leading_after(first, SDL_CONTROLLER_BUTTON_START), 0);
    EXPECT_EQ(leading_after(*second, SDL_CONTROLLER_BUTTON_START), 1);
    second.reset();
    // The lead stays with the lost pad and does not jump to the one that remains.
    EXPECT_EQ(read(), 1) << "the title pauses";
}

TEST_F(XInputTest, TellsWhatThePadHas) {
    const GuestLocal<hle::PadCapabilities> capabilities;
    EXPECT_EQ(get_capabilities(open_pad(gamepad, 0, 0, 0), capabilities), 0u);
    // Only the first six bytes are compared with this; the other twenty have to be 0xFF.
    const u8 expected[26] = {1, 0, 0, 0, 0xFF, 0};
    const u8* const written = reinterpret_cast<const u8*>(&*capabilities);
    EXPECT_TRUE(std::equal(expected, expected + 6, written));
    EXPECT_TRUE(std::all_of(written + 6, written + 26, [](u8 byte) { return byte == 0xFF; }));
}

TEST_F(XInputTest, RumblesAndIsDoneAtOnce) {
    VirtualPad first;
    auto second = std::make_unique<VirtualPad>();
    const u32 handle = open_pad(gamepad, 1, 0, 0);
    const GuestLocal<kernel::DispatcherHeader> event;
    const GuestLocal<hle::PadFeedback> feedback({997, event.ptr().address, {}, 1000, 2000});
    app::pad_was_used_last = true;
    // The answer is 997 for pending, although status and event already tell the end when the call
    // returns.
    EXPECT_EQ(set_rumble(handle, feedback), 997u);
    EXPECT_EQ(set_rumble(handle, feedback), 997u);
    EXPECT_EQ(second->heavy, 1000);
    EXPECT_EQ(second->light, 2000);
    // The second call has the same speeds and is not passed on to the pad.
    EXPECT_EQ(second->rumble_calls, 1u);
    EXPECT_EQ(first.rumble_calls, 0u);
    EXPECT_EQ(feedback->status, 0u);
    EXPECT_EQ(event->signal_state, 1);

    second.reset();
    second = std::make_unique<VirtualPad>();
    // Taken back by hand, so that a 1 after the call can only come from that call.
    event->signal_state = 0;
    EXPECT_EQ(set_rumble(handle, feedback), 997u);
    EXPECT_EQ(second->heavy, 1000);  // the new pad knows nothing of the old one's speeds
    second.reset();
    event->signal_state = 0;
    EXPECT_EQ(set_rumble(handle, feedback), 997u);
    EXPECT_EQ(event->signal_state, 1);  // the title waits for it without a limit
    EXPECT_EQ(set_rumble(handle, nullptr), 997u);
}

TEST_F(XInputTest, StartingAgainForgetsThePorts) {
    EXPECT_EQ(poll(), (Changes{1, 0}));
    // Stands for another type of device: the table leads to entry, whose second word leads to
    // these three, and the start has to clear them.
    const GuestLocal<std::array<u32, 3>> memory_units({1, 2, 3});
    const GuestLocal<std::array<u32, 2>> entry({0, memory_units.ptr().address});
    constexpr Ptr<u32> other_types{0x1F4204};
    other_types[0] = entry.ptr().address;
    devices_init(0, 0);
    // The table lies in the title's memory, and entry ends with this test, so its address must not
    // stay there.
    other_types[0] = 0;
    EXPECT_EQ(*memory_units, (std::array<u32, 3>{}));
    EXPECT_EQ(get_devices(gamepad), 0u);
    // The keyboard was reported before the start and has to be reported again as new.
    EXPECT_EQ(poll(), (Changes{1, 0}));
}
