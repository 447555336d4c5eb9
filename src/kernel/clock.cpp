// Tells the time to the title: by calls, and by values that it reads as data.
#include "kernel/clock.h"

#include <atomic>
#include <chrono>

#include "kernel/exports.h"
#include "kernel/kernel_data.h"

namespace kernel {

namespace {

using HundredNanoseconds = std::chrono::duration<s64, std::ratio<1, 10'000'000>>;

constexpr u64 counter_frequency = 733'333'333;
constexpr u32 units_per_millisecond = 10'000;
constexpr s64 unix_epoch = 116'444'736'000'000'000;  // 1970 in units since 1601

std::atomic<s64> date_offset{0};  // what the title has added to the host's date

// The first call sets the start. Interrupt time and the performance counter both count from it,
// and a change of the host's date does not move them.
std::chrono::steady_clock::duration since_start() {
    static const std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
    return std::chrono::steady_clock::now() - start;
}

/// A 64-bit time that 32-bit code can read without a lock: the upper half stands there twice.
struct SharedTime {
    std::atomic<u32> low, high, high_again;

    // The order of the stores matters. A reader takes high, low, then high_again, and tries again
    // if the halves differ. When 0x1'FFFFFFFF becomes 0x2'00000000, one that saw the old high and
    // the new low finds 2 in high_again and rejects the mix.
    void set(s64 time) {
        const u32 upper = static_cast<u32>(static_cast<u64>(time) >> 32);
        high_again = upper;
        low = static_cast<u32>(time);
        high = upper;
    }
};
static_assert(sizeof(SharedTime) == 12);

}  // namespace

s64 interrupt_time() {
    return std::chrono::duration_cast<HundredNanoseconds>(since_start()).count();
}

s64 system_time() {
    const auto date = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<HundredNanoseconds>(date).count() + unix_epoch + date_offset;
}

void clock_update_data() {
    const s64 now = interrupt_time();
    // Milliseconds since the start; the 32 bits wrap to 0 after about 49.7 days.
    guest::host<std::atomic<u32>>(tick_count_data)->store(static_cast<u32>(now / units_per_millisecond));
    *guest::host<u32>(time_increment_data) = units_per_millisecond;
    guest::host<SharedTime>(interrupt_time_data)->set(now);
    guest::host<SharedTime>(system_time_data)->set(system_time());
}

KERNEL_DATA(120, "KeInterruptTime", interrupt_time_data)
KERNEL_DATA(154, "KeSystemTime", system_time_data)
KERNEL_DATA(156, "KeTickCount", tick_count_data)
KERNEL_DATA(157, "KeTimeIncrement", time_increment_data)

static u64 KeQueryInterruptTime() {
    return static_cast<u64>(interrupt_time());
}
KERNEL_FUNCTION(125, KeQueryInterruptTime)

static void KeQuerySystemTime(s64& time) {
    time = system_time();
}
KERNEL_FUNCTION(128, KeQuerySystemTime)

/// Changes the title's date; the host keeps its own.
static u32 NtSetSystemTime(const s64* time, s64* previous) {
    if (!time) {
        return STATUS_ACCESS_VIOLATION;
    }
    // Copied before previous is written, since both pointers may name the same variable.
    const s64 wanted = *time;
    const s64 now = system_time();
    if (previous) {
        *previous = now;
    }
    // The current time already contains the old offset, so the difference is added, not stored.
    // With the host at 1,000 and an offset of 50, setting 1,200 adds 150 and makes the offset 200.
    date_offset += wanted - now;
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(228, NtSetSystemTime)

u64 KeQueryPerformanceCounter() {
    return read_time_stamp_counter();
}
KERNEL_FUNCTION(126, KeQueryPerformanceCounter)

u64 KeQueryPerformanceFrequency() {
    return counter_frequency;
}
KERNEL_FUNCTION(127, KeQueryPerformanceFrequency)

u64 read_time_stamp_counter() {
    constexpr u64 second = 1'000'000'000;
    const u64 now = static_cast<u64>(std::chrono::duration_cast<std::chrono::nanoseconds>(since_start()).count());
    // Whole seconds and the rest are converted apart, because nanoseconds times the frequency
    // would overflow 64 bits after some 25 seconds. 1.5 s give 733,333,333 + 366,666,666 =
    // 1,099,999,999 ticks.
    return now / second * counter_frequency + now % second * counter_frequency / second;
}

}  // namespace kernel
