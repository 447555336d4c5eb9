// Waits for a button of the pad, and changes the pad map.
#include "app/pad_bindings.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <mutex>
#include <optional>

#include "app/input_clock.h"
#include "app/keyboard_mouse.h"

namespace app {

namespace {

using namespace std::chrono_literals;
using Time = std::chrono::nanoseconds;

// Keeps the map from game inputs to pad buttons, and runs the wait in which the player picks a
// button. pad_capture_start arms the wait, pad_capture_feed shows it one pad state after another
// and tells the caller whether to withhold them, and pad_capture_result hands over the outcome
// once. The wait does not touch the map: that takes a call of pad_map_set. The wait has a mutex of
// its own, while the map is changed and saved under the UI lock.
constexpr auto patience = 10s;
constexpr auto back_out_time = 999ms;  // that B is held to cancel

constexpr const char* labels[PadInputCount] = {"A",
                                               "B",
                                               "X",
                                               "Y",
                                               "RB (Black)",
                                               "LB (White)",
                                               "LT",
                                               "RT",
                                               "D-pad Up",
                                               "D-pad Down",
                                               "D-pad Left",
                                               "D-pad Right",
                                               "Start",
                                               "Back",
                                               "Left stick click",
                                               "Right stick click"};

class PadCapture {
  public:
    void start() {
        const std::lock_guard lock(mutex_);
        phase_ = Phase::listening;
        since_ = input_time();
        held_.reset();
        // With all bits set nothing counts as new. The first feed narrows this to what is down
        // then, so the press that opened the wait is not taken for the answer.
        old_ = ~0u;
        result_ = 0;
        std::fputs("[REBIND] waiting for a pad button\n", stderr);
    }

    bool feed(const PadState& pad) {
        const std::lock_guard lock(mutex_);
        if (phase_ == Phase::idle) {
            return false;
        }
        const u32 pressed = pressed_inputs(pad);
        // Bits only get lost here. While A is held from the start its bit stays and A is ignored;
        // once a feed sees it released, the next press counts.
        old_ &= pressed;
        const u32 newly_pressed = pressed & ~old_;
        if (phase_ == Phase::listening) {
            listen(newly_pressed);
        } else if (newly_pressed == 0) {
            phase_ = Phase::idle;
        }
        return true;
    }

    s32 take_result(u32& button) {
        const std::lock_guard lock(mutex_);
        if (result_ > 0) {
            // held_ stays set until the next start, so it has a value whenever the result is 1.
            // Otherwise the caller's button is left alone.
            button = *held_;
        }
        return std::exchange(result_, 0);
    }

  private:
    /// After the wait, buttons must be released, so that a press never acts twice.
    enum class Phase { idle, listening, closing };

    static constexpr u32 escape = 1 << PadInputCount;  // behind a bit for each input

    static u32 pressed_inputs(const PadState& pad) {
        const PadInputs inputs = get_inputs(pad);
        u32 pressed = key_is_down(key::Escape) ? escape : 0;
        for (u32 i = 0; i < PadInputCount; ++i) {
            pressed |= u32{inputs[i] > pad_press_threshold} << i;
        }
        return pressed;
    }

    void listen(u32 pressed) {
        const Time now = input_time();
        if (pressed & escape) {
            finish(-1);
        } else if (!held_) {
            // The limit ends with the first press: one at 9.9 s is accepted, and a button other
            // than B may then stay down for any time.
            if (now - since_ > patience) {
                finish(-1);
            } else if (pressed) {
                // The lowest bit wins when several go down at once: X and LB give 0b100100, so
                // held_ becomes 2, which is X. Escape was handled above, so the index fits the
                // name tables.
                held_ = static_cast<u32>(std::countr_zero(pressed));
                since_ = now;
            }
        } else if (!(pressed >> *held_ & 1)) {
            finish(1);
        } else if (*held_ == PadB && now - since_ > back_out_time) {
            // B can still be chosen: let go after 300 ms it takes the branch above, still down
            // after 999 ms it cancels.
            finish(-1);
        }
    }

    void finish(s32 result) {
        phase_ = Phase::closing;
        result_ = result;
        if (result > 0) {
            std::fprintf(stderr, "[REBIND] got %s\n", pad_input_names[*held_]);
        } else {
            std::fputs("[REBIND] cancelled\n", stderr);
        }
    }

    std::mutex mutex_;
    Phase phase_ = Phase::idle;
    std::optional<u32> held_;  // the first button that was pressed
    u32 old_ = 0;              // what has been down since the wait began: it led here, or is stuck and stays so
    Time since_{};             // when the wait began, then when the button was pressed
    s32 result_ = 0;
};

PadCapture capture;

}  // namespace

const char* pad_input_label(u32 input) {
    return input < PadInputCount ? labels[input] : "?";
}

// Clamps a stored value beyond the last button, so that the result can index the name tables.
u32 pad_map_get(u32 input) {
    return input < PadInputCount ? std::min<u32>(settings().pad_map[input], PadRightThumb) : 0;
}

void pad_map_set(u32 input, u32 button, bool swap) {
    if (input >= PadInputCount || button >= PadInputCount) {
        return;
    }
    const std::scoped_lock guard(ui_lock());
    auto& map = settings().pad_map;
    if (swap) {
        // Must be read before the map changes. If A reads A and B reads B, giving B to A makes old
        // 0, sets B to 0 and then A to 1.
        const u32 old = pad_map_get(input);
        for (u32 other = 0; other < PadInputCount; ++other) {
            if (pad_map_get(other) == button) {
                map[other] = old;
            }
        }
    }
    map[input] = button;
    std::fprintf(stderr, "[REBIND] %s reads %s%s\n", pad_input_names[input], pad_input_names[button],
                 swap ? " (swapped)" : "");
    save_settings();
}

void pad_map_reset() {
    const std::scoped_lock guard(ui_lock());
    for (u32 input = 0; input < PadInputCount; ++input) {
        settings().pad_map[input] = input;
    }
    std::fputs("[REBIND] defaults\n", stderr);
    save_settings();
}

void pad_capture_start() {
    capture.start();
}

bool pad_capture_feed(const PadState& pad) {
    return capture.feed(pad);
}

s32 pad_capture_result(u32& button) {
    return capture.take_result(button);
}

}  // namespace app
