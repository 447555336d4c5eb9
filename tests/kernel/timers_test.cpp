// Timers, deferred calls, interrupts and the clock.
#include "kernel/timers.h"

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

#include "kernel/clock.h"
#include "kernel/interrupts.h"
#include "kernel/threads.h"
#include "support/kernel_test.h"

namespace {

using namespace kernel;

// Sets up timers, deferred calls and interrupts in guest memory through the kernel's exports and
// lets the kernel call back into three routines registered at guest addresses. These leave their
// context and interrupt level in shared atomics and raise a counter, which the tests wait for or
// compare, since the calls may come from other threads. The fixture resets only the counter, so
// context and level mean something only after a new call. The last two tests compare the kernel's
// clock and vertical blank with real time.
enum Ordinal {
    connect_interrupt = 98,
    initialize_dpc = 107,
    is_executing_dpc = 121,
    initialize_interrupt = 109,
    initialize_timer = 113,
    set_timer = 150,
    cancel_timer = 97,
    tick_count = 156,
    raise_level = 129,
    lower_level = 161,
    create_timer = 194,
    set_timer_by_handle = 229,
};

// Room for the kernel's own record, 40 bytes; the initialising export fills it and the tests do
// not look inside.
struct TimerRecord {
    u32 words[10];
};
struct DpcRecord {
    u32 words[7];
};
struct InterruptRecord {
    u32 words[28];
};

std::atomic<u32> calls;
std::atomic<u32> last_context;
std::atomic<u32> last_level;

// The counter is raised last, so whoever sees the new count also sees the context and level that
// belong to it.
void note_call(u32 context) {
    last_context = context;
    last_level = current_thread().block->irql;
    ++calls;
}

// Inside a deferred call both the export and the word at offset 0x58 of the thread's block must
// say that one is running.
void deferred_call(u32, u32 context, u32, u32) {
    EXPECT_EQ(call_kernel(is_executing_dpc) & 0xFF, 1u);
    EXPECT_EQ(*guest::host<u32>(g_fs_base + 0x58), 1u);
    note_call(context);
}
// Ties the function to guest address 0x1F0100, which the test passes as the routine; the two must
// agree.
GUEST_STDCALL(sub_001F0100, deferred_call);

void timer_ended(u32 context, u32, u32) {
    note_call(context);
}
GUEST_STDCALL(sub_001F0110, timer_ended);

// Returning true claims the interrupt.
bool interrupt_routine(u32, u32 context) {
    note_call(context);
    return true;
}
GUEST_STDCALL(sub_001F0120, interrupt_routine);

class TimersTest : public KernelTest {
  protected:
    void SetUp() override {
        KernelTest::SetUp();
        calls = 0;
    }

    // Has no time limit: if the calls never come, the test hangs here instead of failing.
    static void wait_for_calls(u32 count) {
        while (calls < count) {
            std::this_thread::yield();
        }
    }
};

TEST_F(TimersTest, RunAgainAndAgainUntilCancelled) {
    const GuestLocal<TimerRecord> timer;
    const GuestLocal<DpcRecord> dpc;
    call_kernel(initialize_timer, timer.ptr(), 0u);
    call_kernel(initialize_dpc, dpc.ptr(), 0x1F'0100u, 77u);
    // Negative times are relative to now, in units of 100 ns: -20,000 is 2 ms.
    const s64 in_two_milliseconds = -2 * 10'000;
    // The 1 is the period in milliseconds, and the result 0 says that the timer was not already
    // set.
    EXPECT_EQ(call_kernel(set_timer, timer.ptr(), in_two_milliseconds, 1, dpc.ptr()), 0u);
    const Waitable record = timer.ptr().as<DispatcherHeader>();
    EXPECT_EQ(wait_for_objects({&record, 1}, false, false, std::nullopt), STATUS_SUCCESS);
    // The first expiry accounts for one call; three prove that the timer repeats.
    wait_for_calls(3);
    EXPECT_EQ(last_context, 77u);
    EXPECT_EQ(last_level, DISPATCH_LEVEL);
    EXPECT_EQ(call_kernel(is_executing_dpc) & 0xFF, 0u);
    // Cancelling tells whether the timer was still set, so the second time gives 0.
    EXPECT_EQ(call_kernel(cancel_timer, timer.ptr()) & 1, 1u);
    EXPECT_EQ(call_kernel(cancel_timer, timer.ptr()) & 1, 0u);
}

TEST_F(TimersTest, CallTheThreadThatWaitsForThem) {
    GuestLocal<u32> handle;
    const GuestLocal<s64> at_once(s64{-1});
    EXPECT_EQ(call_kernel(create_timer, handle.ptr(), 0u, 1u), STATUS_SUCCESS);
    EXPECT_EQ(call_kernel(set_timer_by_handle, *handle, at_once.ptr(), 0x1F'0110u, 1u, 78u, 0u, 0, 0u), STATUS_SUCCESS);
    const s64 long_time = -60 * s64{10'000'000};
    // The thread must wait alertably to receive the timer's call, which ends the wait of 60
    // seconds early and gives this status.
    EXPECT_EQ(KeDelayExecutionThread(1, true, &long_time), STATUS_USER_APC);
    EXPECT_EQ(last_context, 78u);
    EXPECT_EQ(NtClose(*handle), STATUS_SUCCESS);
}

TEST_F(TimersTest, InterruptsRunAtTheirLevelAndOneAtATime) {
    const GuestLocal<InterruptRecord> interrupt;
    constexpr u32 usb_vector = 0x31;
    call_kernel(initialize_interrupt, interrupt.ptr(), 0x1F'0120u, 79u, usb_vector, 25u, 0u, 0u);
    EXPECT_EQ(connected_interrupt(1), 0u);
    EXPECT_EQ(call_kernel(connect_interrupt, interrupt.ptr()) & 1, 1u);
    EXPECT_EQ(connected_interrupt(1), interrupt.ptr().address);

    // Returns the level held before. While the level is raised, an interrupt from another thread
    // has to wait.
    EXPECT_EQ(call_kernel(raise_level) & 0xFF, PASSIVE_LEVEL);
    EXPECT_TRUE(irql_blocks_interrupts());
    // The routine runs as guest code, so this host thread first needs a guest stack and a thread
    // block of its own.
    std::thread device([] {
        const s32 slot = worker_stack_allocate();
        g_fs_base = thread_block_allocate();
        g_esp = worker_stack_top(slot);
        EXPECT_TRUE(run_interrupt(InterruptLine::usb));
        worker_stack_free(slot);
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    EXPECT_EQ(calls, 0u);
    // Passing true marks the interrupt as overdue: it runs although the level is still raised,
    // while the device thread goes on waiting.
    std::thread([] { EXPECT_EQ(interrupt_title(InterruptLine::usb, true), InterruptResult::claimed); }).join();
    EXPECT_EQ(calls, 1u) << "an overdue interrupt waits for nobody";
    // Lets the waiting device thread run its interrupt, which makes the second call. It must come
    // before the join, or both threads would wait for each other.
    call_kernel_fast(lower_level, u32{PASSIVE_LEVEL}, 0u);
    device.join();
    EXPECT_EQ(calls, 2u);
    EXPECT_EQ(last_level, 25u);
    EXPECT_EQ(irql_raised_count(), 0u);
    // Disconnects the record before its guest memory is given up at the end of the test.
    EXPECT_EQ(call_kernel(100, interrupt.ptr()) & 1, 1u);
}

TEST_F(TimersTest, ClocksAgree) {
    const Ptr<volatile u32> ticks{export_address(tick_count)};
    const auto count_twenty_ticks = [&] {
        const u32 first_tick = *ticks;
        const u64 first_count = KeQueryPerformanceCounter();
        // The unsigned difference stays right even if the tick count wraps around.
        while (*ticks - first_tick < 20) {
            std::this_thread::yield();
        }
        return (KeQueryPerformanceCounter() - first_count) * 1000 / KeQueryPerformanceFrequency();
    };
    // Zero lies outside the accepted range, so at least one attempt is made. Counting may begin in
    // the middle of a tick, so 20 ticks can take a little under 20 ms.
    u64 milliseconds = 0;
    // A busy computer may need many attempts.
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
    while ((milliseconds < 18 || milliseconds > 25) && std::chrono::steady_clock::now() < end) {
        milliseconds = count_twenty_ticks();
    }
    EXPECT_GE(milliseconds, 18u);
    EXPECT_LE(milliseconds, 25u);
}

TEST_F(TimersTest, TheVerticalBlankComesSixtyTimesASecond) {
    // The kernel is stopped and started again so that it starts with the variable set.
    kernel::stop();
    setenv("RECOMP_VBLANK", "1", 1);
    kernel::start();
    // The handler stays registered, so a repetition in the same process must not add a second one
    // that counts each blank twice.
    static std::once_flag once;
    std::call_once(once, [] { on_vertical_blank([] { ++calls; }); });
    const auto begin = std::chrono::steady_clock::now();
    const u32 first = vertical_blank_count();
    wait_for_calls(4);
    EXPECT_GE(vertical_blank_count() - first, 3u);
    // Four blanks span three intervals of about 16.7 ms; asking for only two, 33 ms, leaves room
    // for a first one that comes late.
    EXPECT_GE(std::chrono::steady_clock::now() - begin, std::chrono::milliseconds(33));

    constexpr std::chrono::milliseconds delay{100};
    const auto asked = std::chrono::steady_clock::now();
    delay_vertical_blanks(delay);
    // The target is worked out once, before the wait: three more blanks than now, which must not
    // all arrive before the delay is over.
    wait_for_calls(calls + 3);
    EXPECT_GE(std::chrono::steady_clock::now() - asked, delay);
    unsetenv("RECOMP_VBLANK");
}

}  // namespace
