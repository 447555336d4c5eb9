// Writes the traces of controller calls.
#include "hle/input/pad_trace.h"

#include <chrono>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <tuple>

#include "platform/switches.h"

namespace hle {

namespace {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

// Prints controller calls to stderr when environment variables ask for it. The level is read once
// per process, so a later change of the variable has no effect; unset or not a number, it is 0 and
// silent. Lines for calls go through trace_pads, which checks the level itself, while the stick
// and rumble lines are printed directly under their own conditions.
s32 trace_level() {
    static const s32 level = [] {
        const char* const value = std::getenv("RECOMP_PAD_TRACE");
        return value ? std::atoi(value) : 0;
    }();
    return level;
}

f64 milliseconds(Clock::duration time) {
    return std::chrono::duration<f64, std::milli>(time).count();
}

}  // namespace

void trace_pads(const char* format, ...) {
    if (trace_level() < 1) {
        return;
    }
    // Longer lines are cut to 159 characters and the closing zero.
    char line[160];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(line, sizeof(line), format, arguments);
    va_end(arguments);
    std::fprintf(stderr, "[PADTRACE] %s", line);
}

void trace_state(u32 handle, u32 result, const PadReport& report) {
    if (trace_level() < 1) {
        return;
    }
    // The values below are shared by all handles and threads, so the lock covers the comparison,
    // the count and the summary.
    static std::mutex mutex;
    static std::tuple<u32, u16, u32> last;
    static u32 calls = 0;
    static Clock::time_point summary = Clock::now();
    const std::lock_guard lock(mutex);

    u32 face_buttons;
    std::memcpy(&face_buttons, report.state.analog, sizeof(face_buttons));
    // The sticks are left out of the comparison, since their slightest movement would print a
    // line. The result is in it, so losing a pad shows even when no button changes.
    if (const std::tuple now{result, report.state.buttons, face_buttons}; now != last) {
        last = now;
        trace_pads("XInputGetState(%08X) = %u pkt=%u buttons=%04X ABXY=%08X\n", handle, result, report.packet,
                   report.state.buttons, face_buttons);
    }
    const auto time = Clock::now();
    if (trace_level() > 1) {
        std::fprintf(stderr, "[STICK] %.1f %d %d pkt=%u\n", milliseconds(time.time_since_epoch()), report.state.left.x,
                     report.state.left.y, report.packet);
    }
    ++calls;
    // The summary depends on calls: it is printed by the first one after the interval, and a title
    // that stops asking gets none.
    if (time - summary > 4999ms) {
        trace_pads("%u XInputGetState calls in %.0f ms; handle %08X\n", calls, milliseconds(time - summary), handle);
        summary = time;
        calls = 0;
    }
}

void trace_rumble(u32 handle, const PadFeedback& feedback, u32 host_result) {
    const u16 left = feedback.left_motor, right = feedback.right_motor;
    trace_pads("XInputSetState(%08X) rumble %04X %04X\n", handle, left, right);
    // This switch is separate from the trace level, so rumble can be logged alone. The time comes
    // from a steady clock and only its differences mean something.
    static const bool is_on = platform::is_switched_on("RECOMP_RUMBLE_TRACE");
    if (is_on) {
        std::fprintf(stderr, "[RUMBLE] %10.3f s left %04X right %04X host %u\n",
                     milliseconds(Clock::now().time_since_epoch()) / 1000, left, right, host_result);
    }
}

}  // namespace hle
