// Reads pad scripts and plays them.
#include "app/pad_script.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <memory>
#include <mutex>
#include <optional>
#include <sstream>

#include <strings.h>

#include "app/input_clock.h"

namespace app {

namespace {

// Adds presses to a pad state from three sources named by environment variables: a script with set
// times, a file that is read while it grows, and a button that repeats. Player loads them once,
// and pad_script_apply runs them in that order under its mutex, on a clock that starts with its
// first call. Script entries and live lines share one parser and one press function. Buttons from
// all sources add up, while a stick axis takes the last value written.
constexpr char blanks[] = ", \t\r\n";       // between the entries of a script
constexpr char name_ends[] = "+:, \t\r\n";  // behind the name of a button
constexpr u32 default_duration = 150;       // ms
constexpr u32 live_interval = 50;           // ms between looks into the file
constexpr u32 live_pause = 200;             // ms between the presses of two lines
constexpr std::size_t live_line_limit = 511;

// The place of a name is its bit: lright is bit 1 and start is bit 4, or 0x10. PadScript::press
// relies on this order, so a name moved here would push another axis.
constexpr const char* stick_names[] = {"lleft", "lright", "lup", "ldown", "rleft", "rright", "rup", "rdown"};
constexpr const char* digital_names[] = {"up", "down", "left", "right", "start", "back", "lthumb", "rthumb"};
constexpr const char* analog_names[] = {"a", "b", "x", "y", "black", "white", "lt", "rt"};

/// The bit of a name in a table; 0 when it is not there.
u8 find_bit(const char* const (&names)[8], std::string_view name) {
    for (u32 i = 0; i < 8; ++i) {
        // The name is a piece of the script without a terminator, so the lengths are compared
        // first. That also keeps "l" from matching "lt".
        if (std::strlen(names[i]) == name.size() && strncasecmp(names[i], name.data(), name.size()) == 0) {
            return static_cast<u8>(1 << i);
        }
    }
    return 0;
}

void add_button(PadScript::Step& step, std::string_view name) {
    const u8 stick = find_bit(stick_names, name), digital = find_bit(digital_names, name),
             analog = find_bit(analog_names, name);
    if (!stick && !digital && !analog) {
        std::fprintf(stderr, "  PAD: unknown button \"%.*s\"\n", static_cast<int>(name.size()), name.data());
    }
    step.sticks |= stick;
    step.digital |= digital;
    step.analog |= analog;
}

/// Pushes one axis of a stick; both ways at once go the first way.
void push(s16& axis, u8 sticks, u32 first_bit, s16 first_way, u32 second_bit) {
    if (sticks >> first_bit & 1) {
        axis = first_way;
    } else if (sticks >> second_bit & 1) {
        axis = static_cast<s16>(-first_way);
    }
}

}  // namespace

// Stops at the first entry without a start time but keeps the steps before it; an unknown button
// is only logged. The entry "2000:P2-lup" gives start 2000, pad 1, sticks 0x04 and the default 150
// ms.
void PadScript::parse(const char* text) {
    while (steps.size() < step_limit) {
        text += std::strspn(text, blanks);
        if (!*text) {
            return;
        }
        Step step{.duration = default_duration};
        char* end;
        // Base 0 also takes hex, and reads a leading zero as octal: 0100 means 64 ms.
        step.start = static_cast<u32>(std::strtoul(text, &end, 0));
        if (end == text || *end != ':') {
            std::fprintf(stderr, "  PAD: script entry without <ms>: at \"%.20s\"\n", text);
            return;
        }
        text = end + 1;
        // These tests stop at the terminating zero, so a short text is not read past its end.
        if ((text[0] == 'P' || text[0] == 'p') && text[1] >= '1' && text[1] <= '4' && text[2] == '-') {
            step.pad = static_cast<u32>(text[1] - '1');
            text += 3;
        }
        for (;; ++text) {
            const std::size_t length = std::strcspn(text, name_ends);
            add_button(step, {text, length});
            text += length;
            if (*text != '+') {
                break;
            }
        }
        if (*text == ':') {
            step.duration = static_cast<u32>(std::strtoul(text + 1, &end, 0));
            text = end;
        }
        steps.push_back(step);
    }
}

void PadScript::apply(u32 pad, u32 time, PadState& state) {
    for (Step& step : steps) {
        // The difference is taken only once the start has passed, so it cannot wrap. A step from
        // 1000 for 500 ms acts at 1499 but not at 1500.
        if (step.pad != pad || time < step.start || time - step.start >= step.duration) {
            continue;
        }
        if (!step.is_shown) {
            step.is_shown = true;
            std::fprintf(stderr, "  PAD: t=%u ms step %ld (digital 0x%02X analog 0x%02X)\n", time, &step - steps.data(),
                         step.digital, step.analog);
        }
        press(step, state);
    }
}

void PadScript::press(const Step& step, PadState& state) {
    state.buttons |= step.digital;
    for (u32 i = 0; i < std::size(state.analog); ++i) {
        if (step.analog >> i & 1) {
            state.analog[i] = 255;
        }
    }
    // Given both ways at once, right wins over left and down over up. An axis without a bit keeps
    // what the pad had.
    push(state.left.x, step.sticks, 1, 32767, 0);
    push(state.left.y, step.sticks, 3, -32767, 2);
    push(state.right.x, step.sticks, 5, 32767, 4);
    push(state.right.y, step.sticks, 7, -32767, 6);
}

bool PadScript::has_steps_for(u32 pad) const {
    return std::any_of(steps.begin(), steps.end(), [&](const Step& step) { return step.pad == pad; });
}

void PadLive::apply(u32 pad, u32 time, PadState& state) {
    look(time);
    if (pad >= std::size(hands_)) {
        return;
    }
    Hand& hand = hands_[pad];
    if (time >= hand.free_from && !hand.lines.empty()) {
        const Line& line = hand.lines.front();
        // One change per reading gives every press and pause at least one. A 500 ms press begun at
        // 1000 ends at the first reading from 1500 on; if that comes at 3000, the pause lasts
        // until 3200.
        hand.is_pressing = !hand.is_pressing;
        hand.free_from = time + (hand.is_pressing ? line.step.duration : live_pause);
        std::fprintf(stderr, "  PAD: live \"%s\" %s at t=%u ms\n", line.text.c_str(),
                     hand.is_pressing ? "begins" : "ends", time);
        if (!hand.is_pressing) {
            // The line stays in the queue until its press ends, so a hand that is pressing has a
            // front line to play below.
            hand.lines.pop_front();
        }
    }
    if (hand.is_pressing) {
        PadScript::press(hand.lines.front().step, state);
    }
}

void PadLive::look(u32 time) {
    if (time < next_look_) {
        return;
    }
    // All pads share this time, so reading four pads does not open the file four times. A file
    // that is not there yet is tried again at the next look.
    next_look_ = time + live_interval;
    std::FILE* const file = std::fopen(path_.c_str(), "rb");
    if (!file) {
        return;
    }
    if (std::fseek(file, position_, SEEK_SET) == 0) {
        for (int c = std::fgetc(file); c != EOF; c = std::fgetc(file)) {
            // The next look goes on behind the bytes counted here; a line written halfway waits in
            // line_ for its end.
            ++position_;
            const bool is_end = c == '\n' || c == '\r';
            if (!is_end) {
                line_ += static_cast<char>(c);
            }
            // Of "\r\n" the first character ends the line and the second finds it empty. At 511
            // characters a line is played without an end, and the rest begins a new one.
            if ((is_end && !line_.empty()) || line_.size() == live_line_limit) {
                add_line();
                line_.clear();
            }
        }
    }
    std::fclose(file);
}

void PadLive::add_line() {
    PadScript script;
    // The prefix turns "a:500" into the script entry "0:a:500"; its start time is not used. Only
    // the first step is played, and parse keeps its pad within 0 to 3, which fits hands_.
    script.parse(("0:" + line_).c_str());
    if (!script.steps.empty()) {
        Hand& hand = hands_[script.steps[0].pad];
        hand.lines.push_back({line_, script.steps[0]});
        hand.plays = true;
    }
}

PadPulse PadPulse::parse(const char* text) {
    PadPulse pulse;
    u32 numbers[3];
    u32 count = 0;
    for (char* end; count < std::size(numbers); text = end + 1) {
        numbers[count] = static_cast<u32>(std::strtoul(text, &end, 0));
        count += end != text;
        if (end == text || *end != ',') {
            break;
        }
    }
    if (count > 0) {
        pulse.buttons = static_cast<u8>(numbers[0]);
    }
    // A period of zero is passed over because is_down divides by it.
    if (count > 1 && numbers[1]) {
        pulse.period = numbers[1];
    }
    if (count > 2) {
        pulse.hold = numbers[2];
    }
    // "0x10,200" leaves hold at 250, longer than the period, so it becomes 50 and the button is
    // released between presses.
    if (pulse.hold == 0 || pulse.hold >= pulse.period) {
        pulse.hold = pulse.period / 4;
    }
    return pulse;
}

namespace {

/// What the environment variables ask for.
struct Player {
    std::mutex mutex;
    PadScript script;
    std::optional<PadLive> live;
    PadPulse pulse;
    std::optional<std::chrono::nanoseconds> start;  // when a pad was read first

    Player() {
        if (const char* const value = variable("RECOMP_PAD_SCRIPT")) {
            load_script(value);
        }
        if (const char* const path = variable("RECOMP_PAD_LIVE")) {
            live.emplace(path);
            std::fprintf(stderr, "  PAD: live input from %s\n", path);
        }
        if (const char* const value = variable("RECOMP_PAD_PRESS")) {
            pulse = PadPulse::parse(value);
            if (pulse.buttons) {
                std::fprintf(stderr, "  PAD: synthesising button mask 0x%02X for %u ms every %u ms\n", pulse.buttons,
                             pulse.hold, pulse.period);
            }
        }
    }

    // Tells whether a source has something for the pad, not whether it presses now: a script
    // counts before its first step and after its last.
    bool plays(u32 pad) const {
        return (pad == 0 && pulse.buttons) || script.has_steps_for(pad) || (live && live->plays(pad));
    }

    static const char* variable(const char* name) {
        const char* const value = std::getenv(name);
        return value && *value ? value : nullptr;
    }

    void load_script(const char* value) {
        std::string text = value;
        if (*value == '@') {
            std::ifstream file(value + 1);
            if (!file) {
                std::fprintf(stderr, "  PAD: cannot open script %s\n", value + 1);
                return;
            }
            text = (std::stringstream() << file.rdbuf()).str();
        }
        script.parse(text.c_str());
        std::fprintf(stderr, "  PAD: script of %zu step(s)\n", script.steps.size());
    }
};

Player& player() {
    static Player instance;
    return instance;
}

}  // namespace

bool pad_script_apply(u32 pad, PadState& state) {
    Player& player = app::player();
    const std::lock_guard lock(player.mutex);
    // The first call for any pad sets the zero of all script times; pad_script_plays does not
    // start the clock.
    if (!player.start) {
        player.start = input_time();
    }
    const auto passed = std::chrono::duration_cast<std::chrono::milliseconds>(input_time() - *player.start);
    const u32 time = static_cast<u32>(passed.count());
    player.script.apply(pad, time, state);
    if (player.live) {
        player.live->apply(pad, time, state);
    }
    if (pad == 0 && player.pulse.is_down(time)) {
        state.buttons |= player.pulse.buttons;
    }
    // Asked after the live file was read, so a line that arrived in this call already counts.
    return player.plays(pad);
}

bool pad_script_plays(u32 pad) {
    Player& player = app::player();
    const std::lock_guard lock(player.mutex);
    return player.plays(pad);
}

}  // namespace app
