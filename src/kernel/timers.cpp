// Ends timers, runs deferred calls, and gives the display's beat.
#include "kernel/timers.h"

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <deque>
#include <memory>
#include <thread>
#include <vector>

#include "kernel/clock.h"
#include "kernel/exports.h"
#include "kernel/interrupts.h"
#include "kernel/threads.h"
#include "platform/switches.h"

namespace kernel {

namespace {

using Clock = std::chrono::steady_clock;

// The title's record of a deferred call. `is_inserted` is set while the call waits in `dpcs` and
// guards against queueing it twice.
struct KernelDpc {
    u16 type;
    u8 is_inserted;
    u8 unknown_03;
    ListEntry entry;
    u32 routine;
    u32 context;
    u32 arguments[2];
};
static_assert(sizeof(KernelDpc) == 28);

struct KernelTimer {
    DispatcherHeader header;  // `inserted` while it runs
    s64 due_time;
    ListEntry entry;
    Ptr<KernelDpc> dpc;
    s32 period;  // milliseconds; 0: runs once
};
static_assert(sizeof(KernelTimer) == 40);

/// What a thread runs when its timer ends.
struct TimerApc {
    // Weak, so a timer doesn't keep its thread alive. It is empty when no routine was given.
    std::weak_ptr<Object> thread;
    u32 routine = 0;
    u32 context = 0;
};

struct RunningTimer {
    Clock::time_point due;
    Ptr<KernelTimer> timer;
    TimerApc apc;
};

// The longest sleep of the timer thread, which bounds how old the data from clock_update_data gets
// while nothing else is due.
constexpr auto clock_tick = std::chrono::milliseconds(1);
constexpr u16 dpc_type = 19;

// Guarded by the dispatcher's lock. Never destroyed, since the timer thread runs until the process is gone.
std::vector<RunningTimer>& running_timers = *new std::vector<RunningTimer>;
std::deque<Ptr<KernelDpc>>& dpcs = *new std::deque<Ptr<KernelDpc>>;
std::vector<void (*)()>& blank_functions = *new std::vector<void (*)()>;
std::condition_variable& timer_thread_wake = *new std::condition_variable;
// Destroying a std::thread that is still joinable would end the process through std::terminate.
std::thread& timer_thread = *new std::thread;
bool is_stopping = false;

std::atomic<u32> blank_count{0};
std::atomic<bool> has_blanks{false};
// Extra time for the next blank, taken and zeroed by the timer thread. Atomic, as it is set
// without the lock.
std::atomic<std::chrono::nanoseconds> blank_delay{};

// The caller holds the dispatcher's lock. A call that is still queued keeps its first arguments,
// and the new ones are dropped.
bool queue_dpc(Ptr<KernelDpc> dpc, u32 argument1, u32 argument2) {
    if (dpc->is_inserted) {
        return false;
    }
    dpc->is_inserted = 1;
    dpc->arguments[0] = argument1;
    dpc->arguments[1] = argument2;
    dpcs.push_back(dpc);
    timer_thread_wake.notify_one();
    return true;
}

// The caller holds the dispatcher's lock. The result comes from the list, so it is false for a
// timer that has already run out. The signal state stays as it is.
bool stop_timer(Ptr<KernelTimer> timer) {
    timer->header.inserted = 0;
    return std::erase_if(running_timers, [&](const RunningTimer& running) { return running.timer == timer; }) > 0;
}

/// Starts a timer anew; returns whether it was running. The due time is one of the title's, see deadline_of.
bool start_timer(Ptr<KernelTimer> timer, s64 due_time, s32 period, TimerApc apc) {
    // The mutex is not recursive, so callers must not hold it already.
    const std::scoped_lock lock(dispatcher_mutex);
    // Removing the old entry first keeps one entry per timer, so a restart replaces the earlier
    // due time.
    const bool was_running = stop_timer(timer);
    timer->header.signal_state = 0;
    timer->header.inserted = 1;
    timer->due_time = due_time;
    timer->period = period;
    running_timers.push_back({*deadline_of(&due_time), timer, std::move(apc)});
    // The thread may be asleep until a later moment and has to work out its next event again.
    timer_thread_wake.notify_one();
    return was_running;
}

/// Tells everybody who wants to know that a timer has ended.
void announce(const RunningTimer& ended) {
    const Ptr<KernelTimer> timer = ended.timer;
    timer->header.signal_state = 1;
    wake_waiters(timer.as<DispatcherHeader>());
    const u64 now = static_cast<u64>(system_time());
    // Both kinds of callback get the time of the ending as two halves: 0x123456789 becomes low
    // 0x23456789 and high 1.
    const u32 low = static_cast<u32>(now), high = static_cast<u32>(now >> 32);
    if (timer->dpc) {
        // If the call from an earlier period is still queued, this ending adds no second one.
        queue_dpc(timer->dpc, low, high);
    }
    if (const ObjectRef thread = ended.apc.thread.lock()) {
        Thread& target = static_cast<Thread&>(*thread);
        // No record and no kernel routine. The last field restricts it to alertable waits.
        target.apcs.push_back({0, 0, ended.apc.routine, ended.apc.context, {low, high}, true});
        target.wake.notify_one();
    }
}

// Runs with the dispatcher's lock held. The index moves on only past entries that stay, because
// erasing one shifts the next into its place.
void end_timers(Clock::time_point now) {
    for (std::size_t i = 0; i < running_timers.size();) {
        RunningTimer& running = running_timers[i];
        if (running.due > now) {
            ++i;
            continue;
        }
        // A copy, since stop_timer erases the entry that `running` refers to, and announce still
        // needs it.
        const RunningTimer ended = running;
        if (ended.timer->period > 0) {
            // A period that has passed unseen is not made up for.
            const auto period = std::chrono::milliseconds(ended.timer->period);
            // Moves the due time past `now` in whole periods, keeping the rhythm. With a period of
            // 10 ms, due at 100 and now 135, it adds (1 + 3) * 10 and gives 140.
            running.due += (1 + (now - running.due) / period) * period;
            ++i;
        } else {
            stop_timer(ended.timer);
        }
        announce(ended);
    }
}

// Must be called without the dispatcher's lock, because the title's routine may call kernel
// functions that take it.
void run_dpc(Ptr<KernelDpc> dpc) {
    const u8 previous = irql_enter_interrupt(DISPATCH_LEVEL);
    // The flag lies in the calling thread's own block, so KeIsExecutingDpc answers true inside the
    // routine and is unaffected on other threads.
    u32& is_running_dpc = current_thread().block->is_running_dpc;
    is_running_dpc = true;
    Callback<void(Ptr<KernelDpc>, u32, u32, u32), Stdcall>{dpc->routine}(dpc, dpc->context, dpc->arguments[0],
                                                                         dpc->arguments[1]);
    is_running_dpc = false;
    irql_leave_interrupt(previous);
}

// Enters and leaves with the lock held, but releases it around each call.
void run_dpcs(std::unique_lock<std::mutex>& lock) {
    while (!dpcs.empty()) {
        const Ptr<KernelDpc> dpc = dpcs.front();
        dpcs.pop_front();
        // Cleared before the call runs, so that the routine can queue itself again. The loop then
        // picks it up in the same pass.
        dpc->is_inserted = 0;
        lock.unlock();
        run_dpc(dpc);
        lock.lock();
    }
}

void run_blank(std::unique_lock<std::mutex>& lock) {
    // Copied because on_vertical_blank may grow the list once the lock is released.
    const std::vector<void (*)()> functions = blank_functions;
    lock.unlock();
    // Counted first, so the functions and the interrupt handler already see the new number.
    ++blank_count;
    for (void (*const function)() : functions) {
        function();
    }
    run_interrupt(InterruptLine::graphics);
    lock.lock();
}

// The earliest of one tick from now, the next blank and the due times. With a timer due in 0.4 ms
// and a blank in 5 ms, the sleep lasts 0.4 ms.
Clock::time_point next_event(Clock::time_point next_blank) {
    Clock::time_point next = std::min(Clock::now() + clock_tick, next_blank);
    for (const RunningTimer& running : running_timers) {
        next = std::min(next, running.due);
    }
    return next;
}

void run_timer_thread() {
    // Called for its effect: this host thread gets its record and thread block before any guest
    // code runs on it.
    current_thread();
    const s32 stack = worker_stack_allocate();
    // Guest code called from here needs a guest stack. Slot 0 starts at 0x7BFFEC, slot 1 at
    // 0x7FFFEC.
    g_esp = worker_stack_top(stack);
    // With blanks on, the first comes in the first pass. Otherwise the time is out of reach, and
    // next_event ignores it.
    Clock::time_point next_blank = has_blanks ? Clock::now() : Clock::time_point::max();

    std::unique_lock lock(dispatcher_mutex);
    while (!is_stopping) {
        clock_update_data();
        const Clock::time_point now = Clock::now();
        // Ending timers comes before running deferred calls, so the calls of timers that just
        // ended run in the same pass.
        end_timers(now);
        run_dpcs(lock);
        if (now >= next_blank) {
            // Missed blanks are skipped as missed periods are in end_timers. The delay is then
            // used once, but shifts later blanks too, as they count on from here.
            next_blank += (1 + (now - next_blank) / blank_interval) * blank_interval;
            next_blank += blank_delay.exchange({});
            run_blank(lock);
        }
        // run_blank releases the lock, and a call queued meanwhile notifies nobody, as this thread
        // isn't waiting yet. Sleeping now would hold that call up.
        if (dpcs.empty()) {
            timer_thread_wake.wait_until(lock, next_event(next_blank));
        }
    }
    worker_stack_free(stack);
}

/// A timer behind a handle; it stops when the last handle is closed.
struct TimerObject : RecordObject {
    using RecordObject::RecordObject;

    ~TimerObject() override {
        // Takes the entry off the list before the base class's destructor runs, so the timer
        // thread can't reach a record that is gone.
        if (body) {
            const std::scoped_lock lock(dispatcher_mutex);
            stop_timer(Ptr<KernelTimer>{body});
        }
    }
};

}  // namespace

void start_timer_thread() {
    is_stopping = false;
    // Set before the thread starts, because it reads this once, at its beginning.
    has_blanks = platform::is_switched_on("RECOMP_VBLANK");
    timer_thread = std::thread(run_timer_thread);
}

void stop_timer_thread() {
    {
        // The lock is released before the join, since the thread needs it to leave its loop. The
        // timer thread itself must not call this.
        const std::scoped_lock lock(dispatcher_mutex);
        is_stopping = true;
        timer_thread_wake.notify_one();
    }
    timer_thread.join();
    has_blanks = false;
}

// The functions run on the timer thread, in the order they were added and without the dispatcher's
// lock. One added twice runs twice.
void on_vertical_blank(void (*function)()) {
    const std::scoped_lock lock(dispatcher_mutex);
    blank_functions.push_back(function);
}

bool has_vertical_blanks() {
    return has_blanks;
}

u32 vertical_blank_count() {
    return blank_count;
}

// Replaces a delay that is still pending: 2 ms and then 3 ms before the same blank give 3 ms.
void delay_vertical_blanks(std::chrono::nanoseconds time) {
    blank_delay = time;
}

// Deferred calls

static void KeInitializeDpc(KernelDpc& dpc, u32 routine, u32 context) {
    dpc = {dpc_type, 0, 0, {}, routine, context};
}
KERNEL_FUNCTION(107, KeInitializeDpc)

static bool KeInsertQueueDpc(Ptr<KernelDpc> dpc, u32 argument1, u32 argument2) {
    const std::scoped_lock lock(dispatcher_mutex);
    return queue_dpc(dpc, argument1, argument2);
}
KERNEL_FUNCTION(119, KeInsertQueueDpc)

static bool KeRemoveQueueDpc(Ptr<KernelDpc> dpc) {
    const std::scoped_lock lock(dispatcher_mutex);
    dpc->is_inserted = 0;
    // False when the call is not queued, which includes one that has already been taken off to
    // run.
    return std::erase(dpcs, dpc) > 0;
}
KERNEL_FUNCTION(137, KeRemoveQueueDpc)

static bool KeIsExecutingDpc() {
    return current_thread().block->is_running_dpc != 0;
}
KERNEL_FUNCTION(121, KeIsExecutingDpc)

// A deferred call runs on a thread of its own here, so it disturbs nobody's floating-point numbers.

static u32 KeSaveFloatingPointState(u32) {
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(142, KeSaveFloatingPointState)

static u32 KeRestoreFloatingPointState(u32) {
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(139, KeRestoreFloatingPointState)

// Timers

static void KeInitializeTimerEx(Ptr<KernelTimer> timer, u32 type) {
    *timer = {};
    const DispatcherType kind = type ? DispatcherType::synchronization_timer : DispatcherType::notification_timer;
    initialize_header(timer.as<DispatcherHeader>(), kind, sizeof(KernelTimer), 0);
}
KERNEL_FUNCTION(113, KeInitializeTimerEx)

static bool KeSetTimerEx(Ptr<KernelTimer> timer, s64 due_time, s32 period, Ptr<KernelDpc> dpc) {
    timer->dpc = dpc;
    // The empty last argument means that no thread gets a function to run.
    return start_timer(timer, due_time, period, {});
}
KERNEL_FUNCTION(150, KeSetTimerEx)

static bool KeSetTimer(Ptr<KernelTimer> timer, s64 due_time, Ptr<KernelDpc> dpc) {
    return KeSetTimerEx(timer, due_time, 0, dpc);
}
KERNEL_FUNCTION(149, KeSetTimer)

static bool KeCancelTimer(Ptr<KernelTimer> timer) {
    // A deferred call that the timer has already queued stays queued.
    const std::scoped_lock lock(dispatcher_mutex);
    return stop_timer(timer);
}
KERNEL_FUNCTION(97, KeCancelTimer)

static u32 NtCreateTimer(u32& handle, Ptr<ObjectAttributes> attributes, u32 type) {
    if (type > 1) {
        return STATUS_INVALID_PARAMETER;
    }
    return create_record<KernelTimer, TimerObject>(ObjectType::timer, attributes, handle,
                                                   [&](Ptr<KernelTimer> timer) { KeInitializeTimerEx(timer, type); });
}
KERNEL_FUNCTION(194, NtCreateTimer)

static u32 NtSetTimerEx(u32 handle, const s64* due_time, u32 routine, u32, u32 context, bool, s32 period,
                        u8* previous) {
    if (!due_time || period < 0) {
        return STATUS_INVALID_PARAMETER;
    }
    return with_record<KernelTimer>(ObjectType::timer, handle, [&](Ptr<KernelTimer> timer) {
        // Read before start_timer, which resets the state to 0.
        write_result(previous, static_cast<u8>(timer->header.signal_state));
        TimerApc apc;
        if (routine) {
            // The routine will run on the thread that sets the timer, in one of its alertable
            // waits.
            apc = {find_object_at(current_thread().body), routine, context};
        }
        start_timer(timer, *due_time, period, std::move(apc));
    });
}
KERNEL_FUNCTION(229, NtSetTimerEx)

static u32 NtCancelTimer(u32 handle, u8* previous) {
    return with_record<KernelTimer>(ObjectType::timer, handle, [&](Ptr<KernelTimer> timer) {
        write_result(previous, static_cast<u8>(timer->header.signal_state));
        KeCancelTimer(timer);
    });
}
KERNEL_FUNCTION(185, NtCancelTimer)

struct TimerInformation {
    s64 remaining;  // 100 ns units
    bool is_signalled;
};

static u32 NtQueryTimer(u32 handle, TimerInformation& information) {
    return with_record<KernelTimer>(ObjectType::timer, handle, [&](Ptr<KernelTimer> timer) {
        const std::scoped_lock lock(dispatcher_mutex);
        const auto running = std::find_if(running_timers.begin(), running_timers.end(),
                                          [&](const RunningTimer& entry) { return entry.timer == timer; });
        // Zero for a timer that isn't running. It can be negative when the timer is due but the
        // timer thread hasn't ended it yet.
        const auto remaining = running == running_timers.end() ? Clock::duration(0) : running->due - Clock::now();
        // 1.5 ms is 1,500,000 ns and gives 15,000 units.
        information = {std::chrono::nanoseconds(remaining).count() / 100, timer->header.signal_state > 0};
    });
}
KERNEL_FUNCTION(216, NtQueryTimer)

}  // namespace kernel
