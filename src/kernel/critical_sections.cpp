// Critical sections and read-write locks. Their whole state lies in the title's records, as on the console:
// a title may copy, free and clear them without a word to the kernel.
#include "kernel/critical_sections.h"

#include <atomic>

#include "kernel/exports.h"
#include "kernel/threads.h"

namespace kernel {

namespace {

std::atomic_ref<DispatcherType> event_type(Ptr<CriticalSection> section) {
    return std::atomic_ref<DispatcherType>(section->event.type);
}

/// A record that was never initialised works as a free section, so that a lock is a lock from its first use.
void require_initialized(Ptr<CriticalSection> section) {
    if (event_type(section) != DispatcherType::synchronization_event) {
        const std::scoped_lock lock(dispatcher_mutex);
        if (event_type(section) != DispatcherType::synchronization_event) {
            RtlInitializeCriticalSection(section);
        }
    }
}

std::atomic_ref<s32> lock_count(Ptr<CriticalSection> section) {
    return std::atomic_ref<s32>(section->lock_count);
}

void own(Ptr<CriticalSection> section, u32 thread) {
    std::atomic_ref(section->owner).store(thread, std::memory_order_relaxed);
    section->recursion_count = 1;
}

/// Whether the thread owns the section; nobody else can write its own name there.
bool is_owner(Ptr<CriticalSection> section, u32 thread) {
    return std::atomic_ref(section->owner).load(std::memory_order_relaxed) == thread;
}

bool take_if_free(Ptr<CriticalSection> section, u32 thread) {
    s32 count_of_free = -1;
    if (!lock_count(section).compare_exchange_strong(count_of_free, 0)) {
        return false;
    }
    own(section, thread);
    return true;
}

/// Most sections are free again long before a thread has gone to sleep and come back. Two threads that both use one all
/// the time, as the game and its loader do with the heap, would else sleep at each turn.
bool take_soon(Ptr<CriticalSection> section, u32 thread) {
    constexpr int tries = 500;  // some 20 microseconds
    for (int i = 0; i < tries; ++i) {
        if (lock_count(section).load(std::memory_order_relaxed) == -1 && take_if_free(section, thread)) {
            return true;
        }
        __builtin_ia32_pause();
    }
    return false;
}

void wait(Waitable object) {
    wait_for_objects({&object, 1}, false, false, std::nullopt);
}

}  // namespace

void RtlInitializeCriticalSection(Ptr<CriticalSection> section) {
    initialize_header(Waitable::of(section->event), {}, sizeof(DispatcherHeader), 0);
    section->lock_count = -1;
    section->recursion_count = 0;
    section->owner = 0;
    event_type(section) = DispatcherType::synchronization_event;  // last: says that the rest is there
}
KERNEL_FUNCTION(291, RtlInitializeCriticalSection)

// The lock count is -1 plus the entries of the owner plus the threads that wait. Who leaves hands the section to
// the first of these, so that a thread that leaves and enters all the time does not keep the others out.
void RtlEnterCriticalSection(Ptr<CriticalSection> section) {
    const u32 thread = current_thread().body;
    require_initialized(section);
    if (!is_owner(section, thread) && take_soon(section, thread)) {
        return;
    }
    const bool is_free = lock_count(section).fetch_add(1) == -1;
    if (!is_free && is_owner(section, thread)) {
        ++section->recursion_count;
        return;
    }
    if (!is_free) {
        wait(Waitable::of(section->event));
    }
    own(section, thread);
}
KERNEL_FUNCTION(277, RtlEnterCriticalSection)

void RtlLeaveCriticalSection(Ptr<CriticalSection> section) {
    if (!is_owner(section, current_thread().body)) {
        static std::atomic<bool> was_reported{false};
        if (!was_reported.exchange(true)) {
            std::fprintf(stderr, "[KERNEL] a thread left the critical section 0x%08X, which it does not own\n",
                         section.address);
        }
        return;
    }
    if (--section->recursion_count > 0) {
        lock_count(section).fetch_sub(1);
        return;
    }
    std::atomic_ref(section->owner).store(0, std::memory_order_relaxed);
    const bool has_waiters = lock_count(section).fetch_sub(1) > 0;
    if (has_waiters) {
        KeSetEvent(Waitable::of(section->event), 0, false);
    }
}
KERNEL_FUNCTION(294, RtlLeaveCriticalSection)

bool RtlTryEnterCriticalSection(Ptr<CriticalSection> section) {
    const u32 thread = current_thread().body;
    require_initialized(section);
    if (take_if_free(section, thread)) {
        return true;
    }
    if (is_owner(section, thread)) {
        lock_count(section).fetch_add(1);
        ++section->recursion_count;
        return true;
    }
    return false;
}
KERNEL_FUNCTION(306, RtlTryEnterCriticalSection)

// Inside a critical region the kernel's deferred functions do not interrupt a thread's waits.

static void KeEnterCriticalRegion() {
    --current_thread().record()->apc_disable;
}
KERNEL_FUNCTION(101, KeEnterCriticalRegion)

static void KeLeaveCriticalRegion() {
    ++current_thread().record()->apc_disable;
}
KERNEL_FUNCTION(122, KeLeaveCriticalRegion)

static void RtlEnterCriticalSectionAndRegion(Ptr<CriticalSection> section) {
    KeEnterCriticalRegion();
    RtlEnterCriticalSection(section);
}
KERNEL_FUNCTION(278, RtlEnterCriticalSectionAndRegion)

static void RtlLeaveCriticalSectionAndRegion(Ptr<CriticalSection> section) {
    RtlLeaveCriticalSection(section);
    KeLeaveCriticalRegion();
}
KERNEL_FUNCTION(295, RtlLeaveCriticalSectionAndRegion)

// Read-write locks: many readers or one writer. A waiting writer keeps new readers out.

struct ReadWriteLock {
    s32 lock_count;  // -1 plus all who hold the lock or wait for it
    u32 waiting_writers;
    u32 waiting_readers;
    u32 active_readers;  // 0: free, or held by a writer
    DispatcherHeader writer_event;
    KernelSemaphore reader_semaphore;
};
static_assert(sizeof(ReadWriteLock) == 52);

static void ExInitializeReadWriteLock(Ptr<ReadWriteLock> lock) {
    *lock = {-1};
    initialize_header(Waitable::of(lock->writer_event), DispatcherType::synchronization_event, sizeof(DispatcherHeader),
                      0);
    initialize_header(Waitable::of(lock->reader_semaphore.header), DispatcherType::semaphore, sizeof(KernelSemaphore),
                      0);
    lock->reader_semaphore.limit = 0x7FFF'FFFF;
}
KERNEL_FUNCTION(18, ExInitializeReadWriteLock)

static void ExAcquireReadWriteLockExclusive(Ptr<ReadWriteLock> lock) {
    {
        const std::scoped_lock guard(dispatcher_mutex);
        if (++lock->lock_count == 0) {
            return;
        }
        ++lock->waiting_writers;
    }
    wait(Waitable::of(lock->writer_event));
}
KERNEL_FUNCTION(12, ExAcquireReadWriteLockExclusive)

static void ExAcquireReadWriteLockShared(Ptr<ReadWriteLock> lock) {
    {
        const std::scoped_lock guard(dispatcher_mutex);
        if (++lock->lock_count == 0 || (lock->active_readers && !lock->waiting_writers)) {
            ++lock->active_readers;
            return;
        }
        ++lock->waiting_readers;
    }
    wait(Waitable::of(lock->reader_semaphore.header));
}
KERNEL_FUNCTION(13, ExAcquireReadWriteLockShared)

static void ExReleaseReadWriteLock(Ptr<ReadWriteLock> lock) {
    const std::scoped_lock guard(dispatcher_mutex);
    const bool was_writer = lock->active_readers == 0;
    --lock->lock_count;
    if (!was_writer && --lock->active_readers > 0) {
        return;
    }
    // After a writer it is the readers' turn, after the last reader a writer's.
    if (lock->waiting_readers && (was_writer || !lock->waiting_writers)) {
        lock->active_readers = std::exchange(lock->waiting_readers, 0);
        lock->reader_semaphore.header.signal_state += static_cast<s32>(lock->active_readers);
        wake_waiters(Waitable::of(lock->reader_semaphore.header));
    } else if (lock->waiting_writers) {
        --lock->waiting_writers;
        lock->writer_event.signal_state = 1;
        wake_waiters(Waitable::of(lock->writer_event));
    }
}
KERNEL_FUNCTION(28, ExReleaseReadWriteLock)

}  // namespace kernel
