// Events, semaphores and mutants: those behind handles, and those whose records the title keeps itself.
#include "kernel/dispatcher.h"
#include "kernel/exports.h"
#include "kernel/kernel.h"
#include "kernel/threads.h"

namespace kernel {

// Events

static void KeInitializeEvent(Waitable event, DispatcherType type, bool is_signalled) {
    initialize_header(event, type, sizeof(DispatcherHeader), is_signalled);
}
KERNEL_FUNCTION(108, KeInitializeEvent)

s32 KeSetEvent(Waitable event, s32, bool) {
    // The lock is held across the change of state and the waking, so no other thread that takes
    // dispatcher_mutex sees one without the other.
    const std::scoped_lock lock(dispatcher_mutex);
    // The state is set to 1 and not counted up: two sets in a row leave one signal, and the second
    // caller gets 1 back as the previous state.
    const s32 previous = std::exchange(event->signal_state, 1);
    wake_waiters(event);
    return previous;
}
KERNEL_FUNCTION(145, KeSetEvent)

static void KeSetEventBoostPriority(Waitable event, u32) {
    KeSetEvent(event, 0, false);
}
KERNEL_FUNCTION(146, KeSetEventBoostPriority)

static s32 KeResetEvent(Waitable event) {
    const std::scoped_lock lock(dispatcher_mutex);
    return std::exchange(event->signal_state, 0);
}
KERNEL_FUNCTION(138, KeResetEvent)

/// Lets those go on who wait now, and nobody who comes later.
static s32 KePulseEvent(Waitable event, s32, bool) {
    // The lock spans all three steps. Waiters must be woken while the state is 1, and it must be 0
    // again before another thread can take the mutex and look.
    const std::scoped_lock lock(dispatcher_mutex);
    const s32 previous = std::exchange(event->signal_state, 1);
    wake_waiters(event);
    event->signal_state = 0;
    return previous;
}
KERNEL_FUNCTION(123, KePulseEvent)

u32 NtCreateEvent(u32& handle, Ptr<ObjectAttributes> attributes, DispatcherType type, bool is_signalled) {
    // The type is a number from the title, so it is checked before any record or handle is made.
    if (type > DispatcherType::synchronization_event) {
        return STATUS_INVALID_PARAMETER;
    }
    return create_record<DispatcherHeader>(ObjectType::event, attributes, handle,
                                           [&](Waitable event) { KeInitializeEvent(event, type, is_signalled); });
}
KERNEL_FUNCTION(189, NtCreateEvent)

u32 NtSetEvent(u32 handle, s32* previous) {
    return with_record<DispatcherHeader>(ObjectType::event, handle,
                                         [&](Waitable event) { write_result(previous, KeSetEvent(event, 0, false)); });
}
KERNEL_FUNCTION(225, NtSetEvent)

static u32 NtPulseEvent(u32 handle, s32* previous) {
    return with_record<DispatcherHeader>(
        ObjectType::event, handle, [&](Waitable event) { write_result(previous, KePulseEvent(event, 0, false)); });
}
KERNEL_FUNCTION(205, NtPulseEvent)

u32 NtClearEvent(u32 handle) {
    // The previous state that KeResetEvent returns is dropped, since this call has no parameter to
    // pass it on.
    return with_record<DispatcherHeader>(ObjectType::event, handle, KeResetEvent);
}
KERNEL_FUNCTION(186, NtClearEvent)

struct EventInformation {
    u32 type;
    s32 state;
};

static u32 NtQueryEvent(u32 handle, EventInformation& information) {
    return with_record<DispatcherHeader>(ObjectType::event, handle, [&](Waitable event) {
        information = {static_cast<u32>(event->type), event->signal_state};
    });
}
KERNEL_FUNCTION(209, NtQueryEvent)

// Semaphores

static void KeInitializeSemaphore(Ptr<KernelSemaphore> semaphore, s32 count, s32 limit) {
    // The count is kept in the header's signal_state, and only the limit needs a field of its own
    // behind the header.
    initialize_header(semaphore.as<DispatcherHeader>(), DispatcherType::semaphore, sizeof(KernelSemaphore), count);
    semaphore->limit = limit;
}
KERNEL_FUNCTION(112, KeInitializeSemaphore)

static u32 release_semaphore(Ptr<KernelSemaphore> semaphore, s32 count, s32* previous) {
    const std::scoped_lock lock(dispatcher_mutex);
    s32& state = semaphore->header.signal_state;
    // The limit is compared by subtraction, so that state + count cannot overflow. With limit 10
    // and state 8, a count of 3 is refused because 8 > 7, while a count of 2 passes and makes the
    // state 10. The test for count <= 0 comes first, which keeps a negative count out of the
    // subtraction.
    if (count <= 0 || state > semaphore->limit - count) {
        return STATUS_SEMAPHORE_LIMIT_EXCEEDED;
    }
    // The previous count must be written before the addition. A refused release returns earlier
    // and writes nothing.
    write_result(previous, state);
    state += count;
    wake_waiters(semaphore.as<DispatcherHeader>());
    return STATUS_SUCCESS;
}

static s32 KeReleaseSemaphore(Ptr<KernelSemaphore> semaphore, s32, s32 count, bool) {
    s32 previous = semaphore->header.signal_state;
    // This call returns a count and has no place for a status, so a failure is raised in the title
    // instead. On success, previous is overwritten with the value read under the lock.
    if (const u32 status = release_semaphore(semaphore, count, &previous); !succeeded(status)) {
        raise_status(status);
    }
    return previous;
}
KERNEL_FUNCTION(132, KeReleaseSemaphore)

static u32 NtCreateSemaphore(u32& handle, Ptr<ObjectAttributes> attributes, s32 count, s32 limit) {
    // A semaphore starts with a count from 0 to its limit, and the limit is at least 1.
    // release_semaphore then keeps the count from passing the limit.
    if (limit <= 0 || count < 0 || count > limit) {
        return STATUS_INVALID_PARAMETER;
    }
    return create_record<KernelSemaphore>(ObjectType::semaphore, attributes, handle, [&](Ptr<KernelSemaphore> record) {
        KeInitializeSemaphore(record, count, limit);
    });
}
KERNEL_FUNCTION(193, NtCreateSemaphore)

u32 NtReleaseSemaphore(u32 handle, s32 count, s32* previous) {
    // Two results are kept apart: status tells whether the handle led to a semaphore, result what
    // the release itself said. A bad handle wins, since the release then never ran.
    u32 result = STATUS_SUCCESS;
    const u32 status = with_record<KernelSemaphore>(ObjectType::semaphore, handle, [&](Ptr<KernelSemaphore> record) {
        result = release_semaphore(record, count, previous);
    });
    return succeeded(status) ? result : status;
}
KERNEL_FUNCTION(222, NtReleaseSemaphore)

struct SemaphoreInformation {
    s32 count;
    s32 limit;
};

static u32 NtQuerySemaphore(u32 handle, SemaphoreInformation& information) {
    return with_record<KernelSemaphore>(ObjectType::semaphore, handle, [&](Ptr<KernelSemaphore> record) {
        information = {record->header.signal_state, record->limit};
    });
}
KERNEL_FUNCTION(214, NtQuerySemaphore)

// Mutants, which other systems call mutexes

static void KeInitializeMutant(Ptr<KernelMutant> mutant, bool is_owned) {
    // A mutant is free at 1. Each time its owner takes it the state goes down by one, so 0 means
    // held once and -1 held twice.
    initialize_header(mutant.as<DispatcherHeader>(), DispatcherType::mutant, sizeof(KernelMutant), 1);
    mutant->owner = 0;
    mutant->is_abandoned = 0;
    if (is_owned) {
        // The first owner gets the mutant through an ordinary wait on it. The header, owner and
        // is_abandoned must therefore be complete before this point.
        const Waitable object = mutant.as<DispatcherHeader>();
        wait_for_objects({&object, 1}, false, false, std::nullopt);
    }
}
KERNEL_FUNCTION(110, KeInitializeMutant)

static u32 release_mutant(Ptr<KernelMutant> mutant, s32* previous) {
    Thread& thread = current_thread();
    const std::scoped_lock lock(dispatcher_mutex);
    // Only the owning thread may release. A free mutant has owner 0, so it is refused here too.
    if (mutant->owner != thread.body) {
        return STATUS_MUTANT_NOT_OWNED;
    }
    write_result(previous, mutant->header.signal_state);
    // Only the release that brings the state back to 1 frees the mutant. Held twice, it goes from
    // -1 to 0 and keeps its owner, then from 0 to 1, when it leaves the thread's list and waiters
    // are woken.
    if (++mutant->header.signal_state == 1) {
        mutant->owner = 0;
        std::erase(thread.mutants, mutant);
        wake_waiters(mutant.as<DispatcherHeader>());
    }
    return STATUS_SUCCESS;
}

// Frees a mutant at once, however many times it was taken, by setting the state straight to 1. It
// takes no lock itself: the caller must hold dispatcher_mutex.
void abandon_mutant(Ptr<KernelMutant> mutant) {
    mutant->owner = 0;
    mutant->is_abandoned = 1;
    mutant->header.signal_state = 1;
    wake_waiters(mutant.as<DispatcherHeader>());
}

static s32 KeReleaseMutant(Ptr<KernelMutant> mutant, s32, bool is_abandoned, bool) {
    s32 previous = mutant->header.signal_state;
    // An abandoning release skips the ownership check and cannot fail. An ordinary one goes
    // through release_mutant, which takes the lock itself and whose refusal is raised in the
    // title.
    if (is_abandoned) {
        const std::scoped_lock lock(dispatcher_mutex);
        abandon_mutant(mutant);
    } else if (const u32 status = release_mutant(mutant, &previous); !succeeded(status)) {
        raise_status(status);
    }
    return previous;
}
KERNEL_FUNCTION(131, KeReleaseMutant)

static u32 NtCreateMutant(u32& handle, Ptr<ObjectAttributes> attributes, bool is_owned) {
    return create_record<KernelMutant>(ObjectType::mutant, attributes, handle,
                                       [&](Ptr<KernelMutant> record) { KeInitializeMutant(record, is_owned); });
}
KERNEL_FUNCTION(192, NtCreateMutant)

u32 NtReleaseMutant(u32 handle, s32* previous) {
    u32 result = STATUS_SUCCESS;
    const u32 status = with_record<KernelMutant>(
        ObjectType::mutant, handle, [&](Ptr<KernelMutant> record) { result = release_mutant(record, previous); });
    return succeeded(status) ? result : status;
}
KERNEL_FUNCTION(221, NtReleaseMutant)

struct MutantInformation {
    s32 count;
    bool is_own;
    bool is_abandoned;
};

static u32 NtQueryMutant(u32 handle, MutantInformation& information) {
    return with_record<KernelMutant>(ObjectType::mutant, handle, [&](Ptr<KernelMutant> record) {
        information = {record->header.signal_state, record->owner == current_thread().body, record->is_abandoned != 0};
    });
}
KERNEL_FUNCTION(213, NtQueryMutant)

u32 event_set(u32 event) {
    // The value may be a handle or the guest address of an event record. Handles are tried first,
    // and an address must be mapped for a whole header before it is touched.
    if (find_object(event)) {
        return NtSetEvent(event, nullptr);
    }
    if (!guest::memory_is_mapped(event, sizeof(DispatcherHeader))) {
        return STATUS_INVALID_PARAMETER;
    }
    KeSetEvent(Waitable{event}, 0, false);
    return STATUS_SUCCESS;
}

}  // namespace kernel
