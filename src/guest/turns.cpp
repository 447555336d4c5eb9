// Lets threads run original code in turn.
#include "guest/turns.h"

#include <sys/syscall.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

#include "guest/devices.h"
#include "guest/processor.h"

namespace guest {

namespace {

using Clock = std::chrono::steady_clock;
// Short, since a frame calls C++ a hundred times, and may wait that long after each call while another thread loads.
constexpr std::chrono::microseconds turn_length{100}, short_call{10}, look_again{50};

// Whose turn it is, in the lower half, and above it how often that thread has begun and ended: odd while it runs
// original code. A thread that comes back from C++ and finds its own last state has to ask nobody.
std::atomic<u64> state{0};
constinit thread_local u64 own_state = 0;
constexpr u64 step = u64{1} << 32;

constinit thread_local volatile bool lets_others_first = false;  // set by signals

DeviceMutex queue;  // the first in it watches the state

bool is_running(u64 turn) {
    return turn & step;
}

void interrupt(u64 turn) {
    syscall(SYS_tgkill, getpid(), static_cast<pid_t>(turn), turn_signal);
}

/// Whether the state stays the same for longer than a short call of C++ takes.
bool lasts(u64 turn) {
    const auto begin = Clock::now();
    while (state == turn) {
        if (Clock::now() - begin > short_call) {
            return true;
        }
    }
    return false;
}

void wait_for_turn() {
    if (!own_state) {
        own_state = static_cast<u32>(gettid());
    }
    lets_others_first = false;
    const std::scoped_lock lock(queue);
    const auto begin = Clock::now();
    for (;;) {
        u64 now = state;
        const bool is_over = Clock::now() - begin > turn_length;
        const bool is_own = static_cast<u32>(now) == static_cast<u32>(own_state);
        if (!is_running(now)) {
            if ((is_over || is_own || lasts(now)) && state.compare_exchange_strong(now, own_state + step)) {
                own_state += step;
                return;
            }
            continue;
        }
        if (is_over) {
            interrupt(now);
        }
        if (!is_over || lasts(now)) {  // most stop at once
            std::this_thread::sleep_for(look_again);
        }
    }
}

}  // namespace

void begin_turn() {
    u64 expected = own_state;
    if (expected && !lets_others_first && state.compare_exchange_strong(expected, own_state + step)) {
        own_state += step;
    } else {
        wait_for_turn();
    }
}

void end_turn() {
    own_state += step;
    state.store(own_state, std::memory_order_release);
}

bool has_turn() {
    return is_running(own_state);
}

void pass_next_turn() {
    lets_others_first = true;
}

void pass_turn() {
    end_turn();
    wait_for_turn();
}

void end_current_turn() {
    const u64 now = state;
    while (is_running(now) && state == now) {
        interrupt(now);
        std::this_thread::sleep_for(look_again);
    }
}

}  // namespace guest
