// Looks now and then whether the title still shows frames.
#include "runtime/watchdog.h"

#include <cstdio>
#include <thread>

#include "runtime/stack_dump.h"

namespace runtime {

namespace {

constexpr char path[] = "stacks.txt";

// Compares the counter once per period, so a report comes one to two periods after the last frame:
// with 5 s, a frame at 1 s leads to one at 10 s.
void watch(std::chrono::milliseconds patience) {
    u32 seen = frames_shown;
    bool is_reported = false;
    for (;;) {
        std::this_thread::sleep_for(patience);
        const u32 shown = frames_shown;
        if (shown == seen && !is_reported) {
            std::fprintf(stderr, "[WATCHDOG] no new frame for %.1f s: %s says where the title is\n",
                         static_cast<f64>(patience.count()) / 1000, path);
            dump_stacks(path);
        }
        // One standstill gives one report; a new frame rearms it.
        is_reported = shown == seen;
        seen = shown;
    }
}

}  // namespace

void start_watchdog(std::chrono::milliseconds patience) {
    // The loop never ends, and destroying a joinable thread would terminate the program.
    std::thread(watch, patience).detach();
}

}  // namespace runtime
