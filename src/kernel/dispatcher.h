// Objects that threads wait for: events, semaphores, mutants, timers and threads.
//
// Their records lie in guest memory, where the title may make and read them itself; a handle of the title only
// leads to such a record. So everything here works on records. Who waits is known to the host alone, and one
// lock guards all of it, as the console's kernel has one.
#pragma once

#include <chrono>
#include <mutex>
#include <optional>
#include <span>

#include "guest/guest.h"
#include "kernel/objects.h"

namespace kernel {

struct ListEntry {
    Ptr<ListEntry> next, previous;
};

enum class DispatcherType : u8 {
    notification_event = 0,     // lets all go on until it is reset
    synchronization_event = 1,  // lets one go on and resets itself
    mutant = 2,
    semaphore = 5,
    thread = 6,
    notification_timer = 8,
    synchronization_timer = 9,
};

struct DispatcherHeader {
    DispatcherType type;
    u8 absolute;
    u8 size;  // of the whole record, in words
    u8 inserted;
    s32 signal_state;   // positive: signalled
    ListEntry waiters;  // stays empty
};
static_assert(sizeof(DispatcherHeader) == 16);
struct Thread;

using Waitable = Ptr<DispatcherHeader>;

struct KernelSemaphore {
    DispatcherHeader header;
    s32 limit;
};
static_assert(sizeof(KernelSemaphore) == 20);

struct KernelMutant {
    DispatcherHeader header;  // signal state 1: free, 0: owned, below: owned more than once
    ListEntry owned;
    u32 owner;  // the thread's record
    u8 is_abandoned;
};
static_assert(sizeof(KernelMutant) == 32);

void initialize_header(Waitable object, DispatcherType type, u32 record_size, s32 signal_state);

/// Guards the records and all waits.
extern std::mutex dispatcher_mutex;

/// Lets those go on whom an object's new state allows to. The lock is held.
void wake_waiters(Waitable object);

/// Lets a thread go on whose objects were signalled while it was suspended. The lock is held.
void retry_wait(Thread& thread);

using Deadline = std::optional<std::chrono::steady_clock::time_point>;  // none: wait without limit

/// A time as the title gives it: null for none, 100 ns units from now if negative, else since the year 1601.
Deadline deadline_of(const s64* time);

/// Waits until one of the objects, or all, are signalled. Returns which one, STATUS_TIMEOUT, or, for an alertable
/// wait, STATUS_USER_APC or STATUS_ALERTED. Without objects it just lets the time pass.
u32 wait_for_objects(std::span<const Waitable> objects, bool for_all, bool is_alertable, Deadline deadline);

/// Lets the next thread have a mutant whose owner does not release it. The lock is held.
void abandon_mutant(Ptr<KernelMutant> mutant);

/// An object behind a handle whose record lives and dies with it.
struct RecordObject : Object {
    RecordObject(ObjectType object_type, u32 record_size);
    ~RecordObject() override;
};

/// Makes an object with a record of its own, prepared by `initialize`, and a handle for it.
template <class Record, class Owner = RecordObject, class Initialize>
u32 create_record(ObjectType type, Ptr<ObjectAttributes> attributes, u32& handle, Initialize initialize) {
    handle = 0;
    const auto object = std::make_shared<Owner>(type, static_cast<u32>(sizeof(Record)));
    if (!object->body) {
        return STATUS_INSUFFICIENT_RESOURCES;
    }
    initialize(Ptr<Record>{object->body});
    return publish_object(object, attributes, handle);
}

/// Runs an action on the record behind a handle.
template <class Record, class Action>
u32 with_record(ObjectType type, u32 handle, Action action) {
    ObjectRef object;
    const u32 status = find_object(handle, type, object);
    if (succeeded(status)) {
        action(Ptr<Record>{object->body});
    }
    return status;
}

/// Writes a result that the title may not want.
template <class T>
void write_result(T* result, T value) {
    if (result) {
        *result = value;
    }
}

// Exports that C++ code calls too.
s32 KeSetEvent(Waitable event, s32 increment, bool wait);

u32 NtCreateEvent(u32& handle, Ptr<ObjectAttributes> attributes, DispatcherType type, bool is_signalled);
u32 NtSetEvent(u32 handle, s32* previous);
u32 NtClearEvent(u32 handle);
u32 NtReleaseMutant(u32 handle, s32* previous);
u32 NtReleaseSemaphore(u32 handle, s32 count, s32* previous);

u32 NtWaitForSingleObjectEx(u32 handle, u32 mode, bool is_alertable, const s64* timeout);
u32 NtWaitForMultipleObjectsEx(u32 count, const u32* handles, u32 type, u32 mode, bool is_alertable,
                               const s64* timeout);
u32 KeDelayExecutionThread(u32 mode, bool is_alertable, const s64* interval);

/// Signals an event of the title by its handle or by the guest address of its record; returns a kernel status.
u32 event_set(u32 event);

}  // namespace kernel
