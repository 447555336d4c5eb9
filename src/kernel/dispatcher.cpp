// How threads wait, and how a signalled object lets them go on.
#include "kernel/dispatcher.h"

#include <algorithm>
#include <array>
#include <thread>
#include <tuple>
#include <utility>
#include <vector>

#include "kernel/clock.h"
#include "kernel/exports.h"
#include "kernel/kernel_data.h"
#include "kernel/memory.h"
#include "kernel/threads.h"

namespace kernel {

// Puts threads to sleep until the records they wait for let them go on. The exported waits turn
// handles or addresses into a list of records and a deadline for wait_for_objects, which tries the
// objects, runs functions queued for the thread, and blocks. A blocked thread is listed in
// waiting_threads with its Wait; whoever signals an object calls wake_waiters, which takes the
// object on the sleeper's behalf and stores the result before waking it. This mutex guards the
// signal states, the list and the results, and is released while a thread sleeps or runs the
// title's functions.
std::mutex dispatcher_mutex;

namespace {

constexpr u32 max_wait_objects = 64;

// Kinds of waits for several objects.
constexpr u32 wait_for_all = 0;
constexpr u32 wait_for_any = 1;

// Threads that wait for objects, in the order in which they came; the first one has the first chance.
// Never destroyed, since threads run until the process is gone.
std::vector<Thread*>& waiting_threads = *new std::vector<Thread*>;

// A mutant's owner may take it again although its state is 0 or below.
bool is_signalled_for(Waitable object, const Thread& thread) {
    return object->signal_state > 0 ||
           (object->type == DispatcherType::mutant && object.as<KernelMutant>()->owner == thread.body);
}

/// Changes an object as its type asks for when a wait for it ends. Returns whether it was left behind by its owner.
bool take(Waitable object, Thread& thread) {
    // Call this only for an object that is_signalled_for accepts, under the same hold of the lock;
    // nothing is checked again here.
    switch (object->type) {
        case DispatcherType::synchronization_event:
        case DispatcherType::synchronization_timer:
            object->signal_state = 0;
            return false;
        case DispatcherType::semaphore:
            --object->signal_state;
            return false;
        case DispatcherType::mutant: {
            const Ptr<KernelMutant> mutant = object.as<KernelMutant>();
            // A free mutant goes from 1 to 0 and gets its owner here. Further entries by that
            // owner go to -1, -2 and so on, and must not add it to the thread's list again.
            if (--object->signal_state == 0) {
                mutant->owner = thread.body;
                thread.mutants.push_back(mutant);
            }
            // Reading the mark also clears it, so only the first thread to take an abandoned
            // mutant is told.
            return std::exchange(mutant->is_abandoned, u8{0}) != 0;
        }
        // Notification events, notification timers and threads stay signalled, so that one signal
        // frees all who wait.
        default:
            return false;
    }
}

/// Ends a wait if its objects allow it.
bool satisfy(Thread& thread, Wait& wait) {
    const auto is_ready = [&](Waitable object) { return is_signalled_for(object, thread); };
    if (wait.for_all) {
        // All objects are tested before the first is taken, so a wait that cannot end yet holds
        // none of them.
        if (!std::all_of(wait.objects.begin(), wait.objects.end(), is_ready)) {
            return false;
        }
        bool is_abandoned = false;
        for (const Waitable object : wait.objects) {
            is_abandoned |= take(object, thread);
        }
        wait.result = is_abandoned ? STATUS_ABANDONED_WAIT_0 : STATUS_WAIT_0;
        return true;
    }
    // The lowest index wins: if objects 1 and 3 are ready, the result is 1 and object 3 stays
    // untouched. An empty list is never ready, which makes such a wait a plain delay.
    const auto ready = std::find_if(wait.objects.begin(), wait.objects.end(), is_ready);
    if (ready == wait.objects.end()) {
        return false;
    }
    const u32 index = static_cast<u32>(ready - wait.objects.begin());
    // With at most 64 objects the results stay apart: 0 to 63 for a normal end, 0x80 to 0xBF for
    // an abandoned mutant.
    wait.result = (take(*ready, thread) ? STATUS_ABANDONED_WAIT_0 : STATUS_WAIT_0) + index;
    return true;
}

/// The first function that the thread may run now, or the end of its list.
auto next_apc(Thread& thread, bool is_alertable) {
    return std::find_if(thread.apcs.begin(), thread.apcs.end(), [&](const Apc& apc) {
        // A user's function needs an alertable wait; a kernel one needs apc_disable at 0, which
        // KeEnterCriticalRegion moves away from 0.
        return apc.is_for_user ? is_alertable : thread.record()->apc_disable == 0;
    });
}

void run_apc(Apc apc) {
    if (const Ptr<KernelApc> record{apc.record}) {
        // Cleared before the routines run, so they see the record as no longer queued.
        record->is_inserted = 0;
    }
    if (apc.kernel_routine) {
        // The kernel routine receives the addresses of these four words in guest memory and may
        // change them. They are read back afterwards; a routine set to 0 cancels the normal call
        // below.
        GuestLocal<std::array<u32, 4>> values({apc.routine, apc.context, apc.arguments[0], apc.arguments[1]});
        const u32 place = values.ptr().address;
        Callback<void(u32, u32, u32, u32, u32), Stdcall>{apc.kernel_routine}(apc.record, place, place + 4, place + 8,
                                                                             place + 12);
        std::tie(apc.routine, apc.context, apc.arguments[0], apc.arguments[1]) = std::tuple_cat(*values);
    }
    if (apc.routine) {
        Callback<void(u32, u32, u32), Stdcall>{apc.routine}(apc.context, apc.arguments[0], apc.arguments[1]);
    }
}

/// Runs what waits for the thread, without the lock. Returns whether a user's function was among it.
bool run_apcs(Thread& thread, bool is_alertable, std::unique_lock<std::mutex>& lock) {
    bool has_run_user_apc = false;
    // The search starts afresh each time, since the list may change while the lock is released.
    // For the same reason the entry is copied and erased before unlocking.
    for (auto next = next_apc(thread, is_alertable); next != thread.apcs.end(); next = next_apc(thread, is_alertable)) {
        const Apc apc = *next;
        thread.apcs.erase(next);
        has_run_user_apc |= apc.is_for_user;
        lock.unlock();
        run_apc(apc);
        lock.lock();
    }
    return has_run_user_apc;
}

/// Blocks until the wait has a result or something else wants the thread. Returns false when the time ran out.
bool block(Thread& thread, Wait& wait, bool is_alertable, Deadline deadline, std::unique_lock<std::mutex>& lock) {
    const auto is_wanted = [&] {
        return wait.result || next_apc(thread, is_alertable) != thread.apcs.end() ||
               (is_alertable && thread.is_alerted);
    };
    // The Wait lives on the caller's stack, so both the pointer and the list entry must be gone
    // before this function returns.
    thread.wait = &wait;
    waiting_threads.push_back(&thread);
    bool has_ended = true;
    if (deadline) {
        // Returns the condition's final value, so a result that arrives right at the deadline
        // still counts.
        has_ended = thread.wake.wait_until(lock, *deadline, is_wanted);
    } else {
        thread.wake.wait(lock, is_wanted);
    }
    std::erase(waiting_threads, &thread);
    thread.wait = nullptr;
    // A suspended thread stays here even when its time has run out. It is off the list by now, so
    // no object can be taken for it meanwhile.
    thread.wake.wait(lock, [&] { return thread.suspend_count == 0; });
    return has_ended;
}

/// The record to wait for behind a handle.
u32 find_waitable(u32 handle, ObjectRef& object, Waitable& record) {
    // The reference goes back to the caller, who must keep it through the wait: a RecordObject
    // frees its record when it dies.
    object = find_object(handle);
    if (!object) {
        return STATUS_INVALID_HANDLE;
    }
    switch (object->type) {
        case ObjectType::event:
        case ObjectType::mutant:
        case ObjectType::semaphore:
        case ObjectType::timer:
        case ObjectType::thread:
            record = Waitable{object->body};
            return STATUS_SUCCESS;
        case ObjectType::file:  // every operation has ended when its call returns
            // One record serves all files. As a signalled notification event it is not used up by
            // a wait.
            record = Waitable{finished_file_data};
            initialize_header(record, DispatcherType::notification_event, sizeof(DispatcherHeader), 1);
            return STATUS_SUCCESS;
        default:
            return STATUS_OBJECT_TYPE_MISMATCH;
    }
}

}  // namespace

u32 wait_for_objects(std::span<const Waitable> objects, bool for_all, bool is_alertable, Deadline deadline) {
    Thread& thread = current_thread();
    // An empty list would count as "all signalled" and end at once, so it becomes a wait for any,
    // which only time, an alert or a function can end.
    Wait wait{objects, for_all && !objects.empty(), {}};
    std::unique_lock lock(dispatcher_mutex);
    while (!satisfy(thread, wait)) {
        // A user's function ends the wait before the objects are tried again, so none of them is
        // taken.
        if (run_apcs(thread, is_alertable, lock)) {
            return STATUS_USER_APC;
        }
        if (is_alertable && std::exchange(thread.is_alerted, false)) {
            return STATUS_ALERTED;
        }
        // While functions ran, the thread was not in waiting_threads and wake_waiters could not
        // serve it; without this test it might sleep through a signal.
        if (satisfy(thread, wait)) {
            break;  // signalled while functions ran for the thread
        }
        // The objects were tried first, so even a time of zero takes one that is already
        // signalled.
        if (!block(thread, wait, is_alertable, deadline, lock)) {
            return STATUS_TIMEOUT;
        }
        // Without a result, a function or an alert woke the thread, and the next round deals with
        // it.
        if (wait.result) {
            break;
        }
    }
    return *wait.result;
}

void wake_waiters(Waitable object) {
    for (Thread* thread : waiting_threads) {
        // Stops once the signal is used up: a semaphore at 2 lets two single waits end, while a
        // notification event stays at 1 and reaches the whole list.
        if (object->signal_state <= 0) {
            return;
        }
        const std::span<const Waitable> objects = thread->wait->objects;
        // A thread with a result may still be listed until it wakes; serving it twice would lose a
        // signal. Suspended threads are passed over and served later by retry_wait.
        if (!thread->wait->result && thread->suspend_count == 0 &&
            std::find(objects.begin(), objects.end(), object) != objects.end() && satisfy(*thread, *thread->wait)) {
            thread->wake.notify_one();
        }
    }
}

void retry_wait(Thread& thread) {
    if (thread.wait && !thread.wait->result && satisfy(thread, *thread.wait)) {
        thread.wake.notify_one();
    }
}

Deadline deadline_of(const s64* time) {
    if (!time) {
        return std::nullopt;
    }
    using namespace std::chrono;
    constexpr s64 years_100 = s64{100} * 365 * 24 * 3600 * 10'000'000;  // as good as for ever, and no overflow
    // -10'000 means 1 ms from now. The limit is applied before the sign is turned, since the
    // lowest s64 has no positive counterpart. A date already past gives 0, a deadline of now.
    const s64 from_now =
        *time < 0 ? -std::max(*time, -years_100) : std::clamp(*time - system_time(), s64{0}, years_100);
    return steady_clock::now() +
           duration_cast<steady_clock::duration>(duration<s64, std::ratio<1, 10'000'000>>(from_now));
}

void initialize_header(Waitable object, DispatcherType type, u32 record_size, s32 signal_state) {
    // Both links point at the list head itself, which is how an empty list looks. The size is in
    // words: 20 bytes for a semaphore are stored as 5.
    const Ptr<ListEntry> waiters = Ptr<ListEntry>::of(object->waiters);
    *object = {type, 0, static_cast<u8>(record_size / 4), 0, signal_state, {waiters, waiters}};
}

RecordObject::RecordObject(ObjectType object_type, u32 record_size)
    : Object(object_type, heap_allocate(record_size, 16)) {}

RecordObject::~RecordObject() {
    heap_free(body);
}

u32 NtWaitForSingleObjectEx(u32 handle, u32, bool is_alertable, const s64* timeout) {
    ObjectRef object;
    Waitable record;
    const u32 status = find_waitable(handle, object, record);
    return succeeded(status) ? wait_for_objects({&record, 1}, false, is_alertable, deadline_of(timeout)) : status;
}
KERNEL_FUNCTION(234, NtWaitForSingleObjectEx)

static u32 NtWaitForSingleObject(u32 handle, bool is_alertable, const s64* timeout) {
    return NtWaitForSingleObjectEx(handle, 0, is_alertable, timeout);
}
KERNEL_FUNCTION(233, NtWaitForSingleObject)

u32 NtWaitForMultipleObjectsEx(u32 count, const u32* handles, u32 type, u32, bool is_alertable, const s64* timeout) {
    if (count == 0 || count > max_wait_objects || type > wait_for_any) {
        return STATUS_INVALID_PARAMETER;
    }
    if (!is_readable(handles, count)) {
        return STATUS_ACCESS_VIOLATION;
    }
    // Holds the objects until the wait returns, so that closing a handle in another thread does
    // not free a record in use.
    std::array<ObjectRef, max_wait_objects> objects;
    std::array<Waitable, max_wait_objects> records;
    for (u32 i = 0; i < count; ++i) {
        // One bad handle fails the whole call before any object is taken.
        if (const u32 status = find_waitable(handles[i], objects[i], records[i]); !succeeded(status)) {
            return status;
        }
    }
    return wait_for_objects({records.data(), count}, type == wait_for_all, is_alertable, deadline_of(timeout));
}
KERNEL_FUNCTION(235, NtWaitForMultipleObjectsEx)

/// Signals one object and waits for another.
static u32 NtSignalAndWaitForSingleObjectEx(u32 signalled, u32 awaited, u32, bool is_alertable, const s64* timeout) {
    const ObjectRef object = find_object(signalled);
    if (!object) {
        return STATUS_INVALID_HANDLE;
    }
    u32 status = STATUS_OBJECT_TYPE_MISMATCH;
    if (object->type == ObjectType::event) {
        status = NtSetEvent(signalled, nullptr);
    } else if (object->type == ObjectType::mutant) {
        status = NtReleaseMutant(signalled, nullptr);
    } else if (object->type == ObjectType::semaphore) {
        status = NtReleaseSemaphore(signalled, 1, nullptr);
    }
    // The awaited handle is looked up only after the signal has succeeded; if signalling fails,
    // there is no wait.
    return succeeded(status) ? NtWaitForSingleObjectEx(awaited, 0, is_alertable, timeout) : status;
}
KERNEL_FUNCTION(230, NtSignalAndWaitForSingleObjectEx)

static u32 KeWaitForSingleObject(Waitable object, u32, u32, bool is_alertable, const s64* timeout) {
    return wait_for_objects({&object, 1}, false, is_alertable, deadline_of(timeout));
}
KERNEL_FUNCTION(159, KeWaitForSingleObject)

static u32 KeWaitForMultipleObjects(u32 count, const Waitable* objects, u32 type, u32, u32, bool is_alertable,
                                    const s64* timeout, u32) {
    if (count == 0 || count > max_wait_objects || type > wait_for_any) {
        return STATUS_INVALID_PARAMETER;
    }
    if (!is_readable(objects, count)) {
        return STATUS_ACCESS_VIOLATION;
    }
    return wait_for_objects({objects, count}, type == wait_for_all, is_alertable, deadline_of(timeout));
}
KERNEL_FUNCTION(158, KeWaitForMultipleObjects)

u32 KeDelayExecutionThread(u32, bool is_alertable, const s64* interval) {
    const u32 status = wait_for_objects({}, false, is_alertable, deadline_of(interval));
    // Running out of time is the normal end of a delay, so it becomes success; an alert or a
    // user's function keeps its own status.
    if (status == STATUS_TIMEOUT) {
        std::this_thread::yield();  // for the many titles that sleep 0 ms to let others run
        return STATUS_SUCCESS;
    }
    return status;
}
KERNEL_FUNCTION(99, KeDelayExecutionThread)

static void KeStallExecutionProcessor(u32 microseconds) {
    std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
}
KERNEL_FUNCTION(151, KeStallExecutionProcessor)

static u32 NtYieldExecution() {
    std::this_thread::yield();
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(238, NtYieldExecution)

}  // namespace kernel
