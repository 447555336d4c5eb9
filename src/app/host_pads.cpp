// Reads whatever plays the console's pads.
#include "app/host_pads.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdlib>
#include <mutex>
#include <utility>

#include "app/input_clock.h"
#include "app/keyboard_mouse.h"
#include "app/pad_script.h"
#include "app/shown_press.h"
#include "kernel/kernel.h"
#include "platform/pads.h"
#include "platform/switches.h"

namespace app {

namespace {

/// RECOMP_KEYBOARD makes the keyboard a whole pad with fixed keys, for work on the program. The keys that players
/// choose come later, in map_pad.
bool keyboard_is_pad() {
    static const bool is_pad = platform::is_switched_on("RECOMP_KEYBOARD");
    return is_pad;
}

void add_keyboard(PadState& state) {
    constexpr u8 keys[PadInputCount] = {
        'Z',        'X',      'A',       'S',       'E',        'Q',        '1',
        '3',        key::Up,  key::Down, key::Left, key::Right, key::Enter, key::Backspace,
        key::Shift, key::Ctrl};
    PadInputs inputs = get_inputs(state);
    for (u32 i = 0; i < PadInputCount; ++i) {
        if (key_is_down(keys[i])) {
            inputs[i] = 255;
        }
    }
    set_inputs(state, inputs);

    const auto push = [](s16& axis, u8 forward, u8 back) {
        if (key_is_down(forward) != key_is_down(back)) {
            axis = key_is_down(forward) ? 32767 : -32767;
        }
    };
    push(state.left.x, key::Num0 + 6, key::Num0 + 4);
    push(state.left.y, key::Num0 + 8, key::Num0 + 2);
    push(state.right.x, 'L', 'J');
    push(state.right.y, 'I', 'K');
}

/// How each input of a pad was pressed last. Several threads read pads.
struct Press {
    ShownPress shown;
    bool is_held;
    u8 pressure;  // the greatest
};
using Presses = std::array<Press, PadInputCount>;
std::mutex presses_mutex;
Presses presses[platform::pad_limit];

std::atomic<PadUse> uses[platform::pad_limit];

/// Lets the game see each press, and a finger that trembles half way down a trigger press it once.
void show_presses(u32 port, const platform::Pad& pad, PadInputs& inputs) {
    constexpr u8 least_hold = pad_press_threshold * 3 / 4;
    const std::lock_guard lock(presses_mutex);
    const std::chrono::nanoseconds now = input_time();
    for (u32 i = 0; i < PadInputCount; ++i) {
        Press& press = presses[port][i];
        u8& input = inputs[i];
        const bool was_held = std::exchange(press.is_held, input > (press.is_held ? least_hold : pad_press_threshold));
        const bool begins = press.is_held && !was_held;
        if (press.is_held) {
            input = std::max<u8>(input, pad_press_threshold + 1);
            press.pressure = begins ? input : std::max(press.pressure, input);
        }
        const bool is_shown = press.shown.read(press.is_held, begins || pad.are_new[i], now);
        if (is_shown && !press.is_held) {
            input = std::max(input, press.pressure);  // not 255, or the game would take a light touch for a press
        } else if (!is_shown && press.is_held) {
            input = 0;
        }
    }
}

/// The next pad in this place has been pressed by nobody.
void forget_presses(u32 port) {
    if (port < platform::pad_limit) {
        uses[port] = PadUse{};
        const std::lock_guard lock(presses_mutex);
        presses[port] = {};
    }
}

PadState console_state(u32 port, const platform::Pad& pad) {
    PadState state{};
    PadInputs inputs;
    std::copy(std::begin(pad.inputs), std::end(pad.inputs), inputs.begin());
    show_presses(port, pad, inputs);
    set_inputs(state, inputs);
    state.left = {pad.left_x, pad.left_y};
    state.right = {pad.right_x, pad.right_y};
    return state;
}

/// Whether somebody holds the pad, and not only lets it lie with a worn stick.
bool is_used(const PadState& state) {
    constexpr int half_tilt = 0x4000;
    const auto is_tilted = [](const PadStick& stick) {
        return std::max(std::abs(int{stick.x}), std::abs(int{stick.y})) > half_tilt;
    };
    return std::ranges::any_of(get_inputs(state), [](u8 pressed) { return pressed > pad_press_threshold; }) ||
           is_tilted(state.left) || is_tilted(state.right);
}

}  // namespace

void start_pads() {
    platform::has_pad(0);
    static std::once_flag once;
    std::call_once(once, [] { kernel::at_end(platform::release_pads); });
}

PadResult read_pad(u32 port, PadState& state) {
    platform::Pad pad;
    bool is_connected = platform::read_pad(port, pad);
    if (is_connected) {
        state = console_state(port, pad);
    } else {
        state = {};
        forget_presses(port);
    }
    if (is_used(state)) {
        uses[port] = {.now = true, .ever = true};
        pad_was_used_last = true;
    } else if (is_connected) {
        uses[port] = {.now = false, .ever = uses[port].load().ever};
    }
    if (port == 0 && keyboard_is_pad()) {
        add_keyboard(state);
        is_connected = true;
    }
    is_connected |= pad_script_apply(port, state);
    return is_connected ? PadSuccess : PadNotConnected;
}

PadResult rumble_pad(u32 port, u16 left, u16 right) {
    return platform::rumble_pad(port, left, right) ? PadSuccess : PadNotConnected;
}

bool pad_is_connected(u32 port) {
    const bool has_pad = platform::has_pad(port);
    if (!has_pad) {
        forget_presses(port);
    }
    return has_pad || (port == 0 && keyboard_is_pad()) || pad_script_plays(port);
}

PadUse pad_use(u32 port) {
    return port < platform::pad_limit ? uses[port].load() : PadUse{};
}

}  // namespace app
