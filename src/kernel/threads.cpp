// Starts, ends, suspends and describes the title's threads.
#include "kernel/threads.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstdio>
#include <cstring>
#include <system_error>
#include <thread>
#include <tuple>
#include <utility>

#include "guest/processor.h"
#include "guest/registers.h"
#include "kernel/clock.h"
#include "kernel/exports.h"
#include "kernel/interrupts.h"
#include "kernel/kernel.h"
#include "kernel/memory.h"
#include "runtime/crash.h"
#include "runtime/image.h"
#include "runtime/log_limit.h"

namespace kernel {

namespace {

// C++ functions lend their locals on the guest's stack, so it is never as small as titles ask for.
constexpr u32 min_stack_size = 64 << 10;
// For threads that ask for no size, and for the stack on which run_title calls the entry point.
constexpr u32 default_stack_size = 256 << 10;
// The console keeps a thread's floating-point state between the stack's end and the thread's own data.
constexpr u32 float_state_size = 528;

// The record shows the count to the title in an s8, and this is the highest number that one holds.
constexpr u32 max_suspend_count = 127;

// Priorities go from 1 to 15; the SDK speaks of them as distances from the normal one.
constexpr s32 normal_priority = 8;
constexpr s32 highest_priority = 15;

// Null on a host thread that has not run code of the title yet; current_thread then adopts it.
// Change it through set_own_thread, so that the pause request follows.
constinit thread_local Thread* own_thread = nullptr;

/// Thrown to end a thread: unwinds the C++ and original functions that it is in.
struct ThreadExit {
    u32 code;
};

// The thread that runs the title's entry point, until it has started the main thread.
Thread* start_up_thread = nullptr;
// Set by create_thread for the first thread that the start-up thread makes, and let go by
// run_title after that thread's end.
ThreadRef main_thread;

/// What the image gives for each thread's own data; null when it gives nothing.
const runtime::ThreadLocals* title_locals() {
    const Ptr<runtime::ThreadLocals> locals = runtime::image_header->thread_locals;
    // The addresses come from the image, so first the description and then the range it names must
    // be mapped. The order of begin and end is tested before the subtraction, which would wrap
    // around otherwise.
    const bool is_sound = locals && guest::memory_is_mapped(locals.address, sizeof(runtime::ThreadLocals)) &&
                          locals->end >= locals->begin &&
                          guest::memory_is_mapped(locals->begin, locals->end - locals->begin);
    return is_sound ? locals.get() : nullptr;
}

/// Puts a thread's own data below `end`, from where the title finds it: a pointer, then what it leads to.
void prepare_locals(Thread& thread, u32 end, u32 size) {
    const u32 data = end - size;
    thread.record()->tls_data = data;
    // The block's stack base is the end of this data. For a thread with a stack, the record's own
    // stack base lies higher by the floating-point state.
    thread.block->stack_base = end;
    if (const runtime::ThreadLocals* locals = title_locals(); locals && size > 4) {
        *guest::host<u32>(data) = data + 4;
        // The size is what the caller asked for and may be less than the image has. Of 20 bytes, 4
        // go to the pointer and at most 16 to the values.
        std::memcpy(guest::host(data + 4), guest::host(locals->begin), std::min(size - 4, locals->end - locals->begin));
    }
}

/// Takes memory for a stack. Its lowest page is no part of it: who comes there has left the stack.
u32 take_stack(u32 size) {
    // One page more than asked for is taken and the lowest is guarded. The result is the address
    // above it, and give_back_stack needs exactly that one, as it steps back a page to find the
    // block.
    const u32 guard = memory_take(size + guest::page_size, PageUse::stack);
    if (guard) {
        guest::memory_guard(guard, true);
    }
    return guard ? guard + guest::page_size : 0;
}

void give_back_stack(u32 stack) {
    const u32 guard = stack - guest::page_size;
    // The guard is taken off first, or the page would still be guarded for whoever gets the memory
    // next.
    guest::memory_guard(guard, false);
    memory_give_back(guard, PageUse::stack);
}

/// Takes memory for a thread's stack; false when there is none. Returns the first stack pointer in the record.
bool prepare_stack(Thread& thread, const ThreadStart& start) {
    const u32 locals_size = (start.locals_size + 3) & ~3u;
    // No size means 256 KiB, and a wish for 16 KiB is raised to 64 KiB.
    const u32 wanted = std::max(start.stack_size ? start.stack_size : default_stack_size, min_stack_size);
    // Huge sizes are refused before they are added up below, where the sum could wrap around and
    // give a small stack.
    if (wanted > guest::ram_size || locals_size > guest::ram_size) {
        return false;
    }
    // Rounds up to whole pages: 65536 for the stack, 100 for the title's data and 528 for the
    // floating-point state make 66164, which becomes 69632, or 17 pages.
    const u32 size = (wanted + locals_size + float_state_size + guest::page_size - 1) & ~(guest::page_size - 1);
    thread.stack = take_stack(size);
    if (!thread.stack) {
        return false;
    }
    const Ptr<KernelThread> record = thread.record();
    record->stack_base = thread.stack + size;
    record->stack_limit = thread.stack;
    thread.block->stack_limit = thread.stack;
    // From the top down lie the floating-point state, the title's data and then the stack itself.
    // The first stack pointer is taken from tls_data, so prepare_locals has to come first; it lies
    // at least 16 bytes lower and is a multiple of 16.
    prepare_locals(thread, record->stack_base - float_state_size, locals_size);
    record->kernel_stack = (record->tls_data - 16) & ~15u;
    return true;
}

/// Releases what a thread held and wakes who waits for its end.
void end_thread(Thread& thread, u32 exit_code) {
    irql_leave_interrupt(0);
    const Ptr<KernelThread> record = thread.record();
    // Exit code, time and signal change under one lock, so a waiting thread finds either none of
    // them or all. Waking comes last for the same reason.
    const std::scoped_lock lock(dispatcher_mutex);
    for (const Ptr<KernelMutant> mutant : thread.mutants) {
        if (mutant->owner == thread.body) {  // else its memory serves something else by now
            abandon_mutant(mutant);
        }
    }
    thread.mutants.clear();
    record->exit_status = exit_code;
    record->exit_time = system_time();
    record->has_terminated = 1;
    record->header.signal_state = 1;
    wake_waiters(record.as<DispatcherHeader>());
}

void set_own_thread(Thread* thread) {
    own_thread = thread;
    // The request points into the Thread, so it has to be emptied before the last reference to
    // that goes away.
    guest::pause_request =
        thread ? guest::PauseRequest{&thread->suspend_count, pause_if_suspended} : guest::PauseRequest{};
}

/// Runs code of the title to its end, however it ends; returns its exit code.
template <class Code>
u32 run_to_end(Code code) {
    // exit_thread throws from any depth of calls and lands here. Other exceptions are not caught
    // and go on upwards.
    try {
        return code();
    } catch (const ThreadExit& exit) {
        return exit.code;
    }
}

void run_thread(Thread& thread, const ThreadStart& start) {
    g_eax = g_ecx = g_edx = g_ebx = g_esi = g_edi = g_ebp = 0;
    // Both values were prepared before: the block by the constructor, the stack pointer by
    // prepare_stack. A thread for which either failed must not get here.
    g_fs_base = thread.block.address;
    g_esp = thread.record()->kernel_stack;
    // A thread that was created suspended stops here, before its first instruction of the title,
    // until resume_thread has brought its count to 0.
    pause_if_suspended();
    const u32 exit_code = run_to_end([&] {
        // A system routine is called in place of the thread's routine and gets that as its first
        // argument; calling it is then its own affair.
        return start.system_routine
                   ? Callback<u32(u32, u32), Stdcall>{start.system_routine}(start.routine, start.context)
                   : Callback<u32(u32), Stdcall>{start.routine}(start.context);
    });
    end_thread(thread, exit_code);
    // Only now does no code of the title run on this stack any more.
    give_back_stack(thread.stack);
}

/// Runs a thread inside a kernel call of the calling one, which goes on when it has ended.
void run_inline(const ThreadRef& thread, const ThreadStart& start) {
    // The calling code expects these registers unchanged after a kernel call and needs its own
    // stack and thread block back. eax, ecx and edx are not kept, as a call may change them by the
    // x86 conventions.
    const std::array registers{g_ebx, g_esi, g_edi, g_ebp, g_esp, g_fs_base};
    Thread* const caller = own_thread;
    // One host thread plays both threads in turn. Without this, waits and suspensions of the new
    // thread would go to the caller's record.
    set_own_thread(thread.get());
    run_thread(*thread, start);
    set_own_thread(caller);
    std::tie(g_ebx, g_esi, g_edi, g_ebp, g_esp, g_fs_base) = std::tuple_cat(registers);
}

u32 refuse_thread(const char* reason) {
    static runtime::LogLimit limit(20);
    // The limit keeps a title that tries again and again from filling the log; the status is
    // returned either way.
    if (limit.passes()) {
        std::fprintf(stderr, "[KERNEL] a thread cannot be started: %s\n", reason);
    }
    return STATUS_INSUFFICIENT_RESOURCES;
}

/// Keeps a host thread's record for as long as the host thread lives.
struct Adopted {
    ThreadRef thread;

    // Runs when the host thread ends, since the object is thread_local. It stays empty on threads
    // that create_thread starts, whose end run_thread announces.
    ~Adopted() {
        if (thread) {
            end_thread(*thread, 0);
            set_own_thread(nullptr);
        }
    }
};
thread_local Adopted adopted;

/// Gives the calling host thread all that code of the title expects, but no stack.
bool adopt_host_thread() {
    auto thread = std::make_shared<Thread>();
    if (!thread->block) {
        return false;
    }
    const u32 locals_size = title_locals_size();
    // Without a stack, the title's data gets a heap block of its own, which the destructor of
    // Thread frees. When there is none, the size passed on is 0 and nothing is copied.
    thread->locals = locals_size ? heap_allocate(locals_size, 16) : 0;
    prepare_locals(*thread, thread->locals + locals_size, thread->locals ? locals_size : 0);
    remember_object(thread);
    set_own_thread(thread.get());
    adopted.thread = std::move(thread);
    if (!g_fs_base) {
        g_fs_base = own_thread->block.address;
    }
    return true;
}

}  // namespace

// Initial values and zeros are rounded up together to 16 bytes, and 4 more hold the pointer in
// front: 20 and 8 bytes make 28, then 32, then 36. An image without such data gives 0.
u32 title_locals_size() {
    const runtime::ThreadLocals* locals = title_locals();
    return locals ? ((locals->end - locals->begin + locals->zero_size + 15) & ~15u) + 4 : 0;
}

Thread::Thread() : RecordObject(ObjectType::thread, sizeof(KernelThread)) {
    static std::atomic<u32> last_id{0};
    block = Ptr<ThreadBlock>{body ? heap_allocate(sizeof(ThreadBlock), 16) : 0};
    // A constructor cannot return a failure, so a null block is the sign of it. create_thread and
    // adopt_host_thread test it before they use anything else of the thread.
    if (!block) {
        return;
    }
    initialize_header(record().as<DispatcherHeader>(), DispatcherType::thread, sizeof(KernelThread), 0);
    // The counter is atomic, so threads made at the same time get different numbers; the first
    // gets 1.
    record()->id = ++last_id;
    record()->create_time = system_time();
    record()->priority = record()->base_priority = normal_priority;

    // All bits set mark the end of the chain of exception handlers in 32-bit Windows code.
    block->exception_list = ~0u;
    block->self = block->self_again = block;
    // Leads to the field thread of this same block, so that code which follows it finds the
    // current thread's record there.
    block->processor = block.address + offsetof(ThreadBlock, thread);
    block->thread = record();
}

// The stack is not freed here: run_thread gives it back at the thread's end, and create_thread
// does so when the thread cannot start.
Thread::~Thread() {
    heap_free(locals);
    heap_free(block.address);
}

Thread& current_thread() {
    // The first call on a foreign host thread makes its record. Callers get a reference and could
    // not be told of a failure, so a lack of memory ends the program.
    if (!own_thread && !adopt_host_thread()) {
        std::fprintf(stderr, "[KERNEL] the console has no memory left for a thread's record\n");
        std::abort();
    }
    return *own_thread;
}

void pause_if_suspended() {
    // The first look needs no lock, which keeps the usual case cheap; the wait looks again under
    // it. The same condition variable is notified for queued functions and alerts, so a wake alone
    // does not mean that the count is 0.
    if (own_thread && own_thread->suspend_count > 0) {
        std::unique_lock lock(dispatcher_mutex);
        own_thread->wake.wait(lock, [] { return own_thread->suspend_count == 0; });
    }
}

// Ends the calling thread only, and needs a run_to_end further up the stack to catch it.
void exit_thread(u32 exit_code) {
    throw ThreadExit{exit_code};
}

u32 create_thread(const ThreadStart& start, u32& handle, u32* id) {
    handle = 0;
    const auto thread = std::make_shared<Thread>();
    if (!thread->block || !prepare_stack(*thread, start)) {
        return refuse_thread("the console has no memory left for it");
    }
    thread->record()->start_address = start.routine;
    // A suspended start counts as 1, so one resume_thread lets it go. The count is set before the
    // thread can run, or run_thread would pass its first pause.
    thread->suspend_count = start.is_suspended;
    thread->record()->suspend_count = start.is_suspended;
    if (const u32 status = open_handle(thread, handle); !succeeded(status)) {
        give_back_stack(thread->stack);
        return status;
    }
    // Written before the thread starts, because run_inline returns only after the thread's end.
    write_result(id, thread->record()->id);

    // The first thread made by the start-up thread becomes the main one and runs inside this very
    // call. If it is to start suspended, it gets a host thread like the others: run inline, it
    // would block the caller, who could then never resume it.
    const bool is_main = own_thread && own_thread == start_up_thread && !main_thread;
    if (is_main) {
        main_thread = thread;
        if (!start.is_suspended) {
            run_inline(thread, start);
            return STATUS_SUCCESS;
        }
    }
    try {
        // The thread takes its own reference and a copy of start, as it outlives this call. Nobody
        // joins it; its end shows in the signal state of its record.
        std::thread([thread, start] {
            runtime::watch_thread_for_crashes();
            set_own_thread(thread.get());
            run_thread(*thread, start);
            set_own_thread(nullptr);
        }).detach();
    } catch (const std::system_error& error) {
        // The host had no thread to give. run_thread will not get to clean up, so the handle and
        // the stack are given back here.
        NtClose(handle);
        handle = 0;
        give_back_stack(thread->stack);
        return refuse_thread(error.what());
    }
    return STATUS_SUCCESS;
}

void run_title(u32 entry) {
    Thread& thread = current_thread();
    // The calling thread was adopted without a stack, so the entry point gets one for the time it
    // runs.
    const u32 stack = take_stack(default_stack_size);
    if (!stack) {
        refuse_thread("the console has no memory left for the first one");
        return;
    }
    g_esp = stack + default_stack_size - 16;
    start_up_thread = &thread;
    // The entry point may return or end its thread through exit_thread; both lead on to the lines
    // below.
    run_to_end([&] {
        Callback<void()>{entry}();
        return 0;
    });
    start_up_thread = nullptr;
    if (main_thread) {
        // A main thread that ran inline has ended by now, and its signal lets the wait pass at
        // once. One that was created suspended runs on a host thread, and this waits for it.
        const Waitable end = main_thread->record().as<DispatcherHeader>();
        wait_for_objects({&end, 1}, false, false, std::nullopt);
        main_thread.reset();
    }
    give_back_stack(stack);
}

static u32 PsCreateSystemThreadEx(u32& handle, u32, u32 stack_size, u32 locals_size, u32* id, u32 routine, u32 context,
                                  bool is_suspended, bool, u32 system_routine) {
    return create_thread({stack_size, locals_size, routine, context, system_routine, is_suspended}, handle, id);
}
KERNEL_FUNCTION(255, PsCreateSystemThreadEx)

static u32 PsCreateSystemThread(u32& handle, u32* id, u32 routine, u32 context, bool) {
    // The zeros choose the default stack size, no data of the title's own and no system routine.
    return create_thread({0, 0, routine, context, 0, false}, handle, id);
}
KERNEL_FUNCTION(254, PsCreateSystemThread)

static void PsTerminateSystemThread(u32 exit_code) {
    exit_thread(exit_code);
}
KERNEL_FUNCTION(258, PsTerminateSystemThread)

static Ptr<KernelThread> KeGetCurrentThread() {
    return current_thread().record();
}
KERNEL_FUNCTION(104, KeGetCurrentThread)

// Suspension

u32 suspend_thread(Thread& thread, u32& previous) {
    {
        const std::scoped_lock lock(dispatcher_mutex);
        previous = thread.suspend_count;
        if (previous == max_suspend_count) {
            return STATUS_SUSPEND_COUNT_EXCEEDED;
        }
        // Waits and pauses go by the count in Thread; the record holds a copy for the title.
        thread.record()->suspend_count = static_cast<s8>(++thread.suspend_count);
    }
    // The lock had to be released before this, since pause_if_suspended takes it too. A thread
    // that suspends itself does not return until it is resumed; another one notices its count by
    // itself, through its pause request.
    if (&thread == own_thread) {
        pause_if_suspended();
    } else {
        guest::end_current_turn();
    }
    return STATUS_SUCCESS;
}

u32 resume_thread(Thread& thread) {
    const std::scoped_lock lock(dispatcher_mutex);
    // A count of 0 stays 0. Only the step from 1 to 0 wakes the thread, so one suspended twice has
    // to be resumed twice.
    const u32 previous = thread.suspend_count;
    if (previous > 0) {
        thread.record()->suspend_count = static_cast<s8>(--thread.suspend_count);
    }
    if (previous == 1) {
        retry_wait(thread);
        thread.wake.notify_one();
    }
    return previous;
}

static ThreadRef thread_at(Ptr<KernelThread> record) {
    // Null when the object at the address is not a thread, which the dynamic cast finds out.
    return std::dynamic_pointer_cast<Thread>(find_object_at(record.address));
}

static u32 find_thread(u32 handle, ThreadRef& thread) {
    ObjectRef object;
    const u32 status = find_object(handle, ObjectType::thread, object);
    if (succeeded(status)) {
        // The static cast is enough, because find_object was asked for a thread.
        thread = std::static_pointer_cast<Thread>(object);
    }
    return status;
}

static u32 KeSuspendThread(Ptr<KernelThread> record) {
    u32 previous = 0;
    // There is no status to return: at the limit the count stays and the caller gets 127.
    if (const ThreadRef thread = thread_at(record)) {
        suspend_thread(*thread, previous);
    }
    return previous;
}
KERNEL_FUNCTION(152, KeSuspendThread)

static u32 KeResumeThread(Ptr<KernelThread> record) {
    const ThreadRef thread = thread_at(record);
    return thread ? resume_thread(*thread) : 0;
}
KERNEL_FUNCTION(140, KeResumeThread)

static u32 NtSuspendThread(u32 handle, u32* previous) {
    ThreadRef thread;
    if (const u32 status = find_thread(handle, thread); !succeeded(status)) {
        return status;
    }
    // A handle keeps the record alive after the thread's end, so it can still lead here.
    if (thread->record()->has_terminated) {
        return STATUS_THREAD_IS_TERMINATING;
    }
    u32 count = 0;
    const u32 status = suspend_thread(*thread, count);
    write_result(previous, count);
    return status;
}
KERNEL_FUNCTION(231, NtSuspendThread)

static u32 NtResumeThread(u32 handle, u32* previous) {
    ThreadRef thread;
    const u32 status = find_thread(handle, thread);
    if (succeeded(status)) {
        write_result(previous, resume_thread(*thread));
    }
    return status;
}
KERNEL_FUNCTION(224, NtResumeThread)

// Priorities. The host's scheduler has cores enough for all threads, so they are only kept for the title.

s32 KeSetBasePriorityThread(Ptr<KernelThread> thread, s32 increment) {
    const s32 previous = thread->base_priority - normal_priority;
    // An increment of 2 gives priority 10, one of 20 is held at 15 and one of -10 at 1. The result
    // is the old distance from the normal priority, so it can be passed back to restore it.
    thread->base_priority = static_cast<s8>(std::clamp(normal_priority + increment, 1, highest_priority));
    thread->priority = thread->base_priority;
    return previous;
}
KERNEL_FUNCTION(143, KeSetBasePriorityThread)

static s32 KeQueryBasePriorityThread(Ptr<KernelThread> thread) {
    return thread->base_priority - normal_priority;
}
KERNEL_FUNCTION(124, KeQueryBasePriorityThread)

static s32 KeSetPriorityThread(Ptr<KernelThread> thread, s32 priority) {
    // Takes the priority itself, not a distance, and leaves the base priority alone.
    return std::exchange(thread->priority, static_cast<s8>(priority));
}
KERNEL_FUNCTION(148, KeSetPriorityThread)

// Functions that a thread runs when it waits

void queue_user_apc(Thread& thread, u32 routine, u32 context, u32 argument1, u32 argument2) {
    const std::scoped_lock lock(dispatcher_mutex);
    // The two zeros say that there is neither a record of the title's nor a kernel routine, both
    // of which KeInsertQueueApc passes.
    thread.apcs.push_back({0, 0, routine, context, {argument1, argument2}, true});
    thread.wake.notify_one();
}

static u32 NtQueueApcThread(u32 handle, u32 routine, u32 context, u32 argument1, u32 argument2) {
    ThreadRef thread;
    const u32 status = find_thread(handle, thread);
    if (succeeded(status)) {
        queue_user_apc(*thread, routine, context, argument1, argument2);
    }
    return status;
}
KERNEL_FUNCTION(206, NtQueueApcThread)

static void KeInitializeApc(KernelApc& apc, Ptr<KernelThread> thread, u32 kernel_routine, u32 rundown_routine,
                            u32 routine, bool is_for_user, u32 context) {
    constexpr u16 apc_type = 18;
    // Without a routine the record counts as one for the kernel, whatever is_for_user says, and
    // its context becomes 0.
    const bool has_routine = routine != 0;
    apc = {apc_type, has_routine && is_for_user, 0, thread, {}, kernel_routine, rundown_routine,
           routine,  has_routine ? context : 0};
}
KERNEL_FUNCTION(105, KeInitializeApc)

static bool KeInsertQueueApc(Ptr<KernelApc> apc, u32 argument1, u32 argument2, s32) {
    const ThreadRef thread = thread_at(apc->thread);
    const std::scoped_lock lock(dispatcher_mutex);
    // A record can stand in a queue only once, and is_inserted tells that. It is tested and set
    // under one lock, so two threads cannot both insert it.
    if (!thread || thread->record()->has_terminated || apc->is_inserted) {
        return false;
    }
    apc->is_inserted = 1;
    thread->apcs.push_back(
        {apc.address, apc->kernel_routine, apc->routine, apc->context, {argument1, argument2}, apc->is_for_user != 0});
    thread->wake.notify_one();
    return true;
}
KERNEL_FUNCTION(118, KeInsertQueueApc)

/// Ends an alertable wait without a function to run.
static bool KeAlertThread(Ptr<KernelThread> record, u32) {
    const ThreadRef thread = thread_at(record);
    const std::scoped_lock lock(dispatcher_mutex);
    if (!thread) {
        return false;
    }
    // Waking before the flag is set does no harm: the lock is held, so the thread looks only after
    // both. The flag stays until it is taken, so an alert that comes before the wait is not lost.
    thread->wake.notify_one();
    return std::exchange(thread->is_alerted, true);
}
KERNEL_FUNCTION(93, KeAlertThread)

static u32 KeAlertResumeThread(Ptr<KernelThread> record) {
    // The alert goes first, so that the thread finds it when it is resumed. The result is the
    // suspend count from before.
    KeAlertThread(record, 0);
    return KeResumeThread(record);
}
KERNEL_FUNCTION(92, KeAlertResumeThread)

static bool KeTestAlertThread(u32) {
    Thread& thread = current_thread();
    const std::scoped_lock lock(dispatcher_mutex);
    // Read and cleared in one step under the lock, so one alert is reported once.
    return std::exchange(thread.is_alerted, false);
}
KERNEL_FUNCTION(155, KeTestAlertThread)

u32 thread_block_allocate() {
    // Gives the block that the calling thread already has, or adopts the thread. Unlike
    // current_thread it returns 0 when memory is short.
    return own_thread || adopt_host_thread() ? own_thread->block.address : 0;
}

static std::atomic<u32> used_worker_stacks{0};  // a bit for each slot

s32 worker_stack_allocate() {
    constexpr u32 all_used = 0xF;
    u32 used = used_worker_stacks;
    while (used != all_used) {
        // The number of set bits at the low end is the lowest free slot: 0b0011 gives 2. There are
        // four slots.
        const s32 slot = std::countr_one(used);
        // When another thread was faster, the exchange puts the current bits into used, and the
        // loop chooses again from those.
        if (used_worker_stacks.compare_exchange_weak(used, used | 1u << slot)) {
            return slot;
        }
    }
    return -1;
}

void worker_stack_free(s32 slot) {
    // Clears the bit atomically, so that slots taken at the same moment are not lost. The slot has
    // to be one that worker_stack_allocate gave, not its -1.
    used_worker_stacks &= ~(1u << slot);
}

}  // namespace kernel
