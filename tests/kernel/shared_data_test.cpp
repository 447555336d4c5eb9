// What protects data that several threads share: read-write locks, and lists and numbers that need no lock.
#include <array>
#include <atomic>

#include "kernel/dispatcher.h"
#include "support/kernel_test.h"

namespace {

using namespace kernel;

// Lets several threads work on one lock or list in guest memory and counts each moment at which
// two of them hold what only one may. The threads call the kernel by these ordinals and keep their
// own atomic counters beside it; a fault is added to a counter and checked after the threads have
// ended. The last test needs no threads and checks how arguments are passed.
enum Ordinal {
    acquire_exclusive = 12,
    acquire_shared = 13,
    initialize_lock = 18,
    release_lock = 28,
    compare_exchange = 51,
    pop_entry = 57,
    push_entry = 58,
};

using SharedDataTest = KernelTest;

TEST_F(SharedDataTest, ReadWriteLocksAdmitReadersTogetherAndWritersAlone) {
    const GuestLocal<std::array<u32, 13>> lock;
    const u32 address = lock.ptr().address;
    call_kernel(initialize_lock, address);
    std::atomic<u32> readers = 0, writers = 0, faults = 0;
    run_threads(4, [&](u32 thread) {
        for (u32 i = 0; i < 2000; ++i) {
            // One round in four writes, shifted by the thread's number so that the threads do not
            // all write in the same round.
            const bool writes = (i + thread) % 4 == 0;
            call_kernel(writes ? acquire_exclusive : acquire_shared, address);
            (writes ? writers : readers)++;
            // Checked while the lock is held: a writer must find itself alone, and a reader must
            // find no writer. The counters are lowered before the release, or the next holder
            // would count a fault that never was.
            faults += writes ? writers != 1 || readers != 0 : writers != 0;
            (writes ? writers : readers)--;
            call_kernel(release_lock, address);
        }
        return 0;
    });
    EXPECT_EQ(faults, 0u);
    // The first word returns to -1 once nobody holds the lock.
    EXPECT_EQ((*lock)[0], ~0u);

    // Two readers at once: each waits inside for the other.
    run_threads(2, [&](u32) {
        call_kernel(acquire_shared, address);
        // Never lowered again, so the slower thread still sees 2 after the faster one has left. A
        // lock that admitted one reader at a time would hang here.
        ++readers;
        while (readers < 2) {
            std::this_thread::yield();
        }
        call_kernel(release_lock, address);
        return 0;
    });
}

TEST_F(SharedDataTest, StacksLoseNoEntry) {
    constexpr u32 entry_count = 8;
    const GuestLocal<std::array<u64, 1 + entry_count>> memory;
    const u32 stack = memory.ptr().address;
    // The list's head takes the first 8 bytes and entry i lies 8 * i bytes behind its start.
    for (u32 i = 1; i <= entry_count; ++i) {
        call_kernel_fast(push_entry, stack, stack + 8 * i);
    }
    std::array<std::atomic<u32>, 1 + entry_count> holders{};
    std::atomic<u32> faults = 0;
    run_threads(4, [&](u32) {
        for (u32 i = 0; i < 5000; ++i) {
            if (const u32 entry = call_kernel_fast(pop_entry, stack, 0u)) {
                // The distance from the head gives the number: an entry at stack + 24 is number 3.
                // Finding its counter above 0 means that two threads took the same entry.
                std::atomic<u32>& holder = holders[(entry - stack) / 8];
                faults += holder++ != 0;
                --holder;
                call_kernel_fast(push_entry, stack, entry);
            }
        }
        return 0;
    });
    EXPECT_EQ(faults, 0u);
    // The 16 bits at offset 4 count the entries, and all eight must be back.
    EXPECT_EQ(*Ptr<u16>{stack + 4}, entry_count);
}

TEST_F(SharedDataTest, CompareExchangeTakesItsThirdArgumentFromTheStack) {
    const GuestLocal<u32> number(5u);
    // The old value is returned in either case; 6 is stored only when the third argument equals
    // it, so 4 changes nothing and 5 does.
    EXPECT_EQ(call_kernel_fast(compare_exchange, number.ptr(), 6u, 4u), 5u);
    EXPECT_EQ(*number, 5u);
    EXPECT_EQ(call_kernel_fast(compare_exchange, number.ptr(), 6u, 5u), 5u);
    EXPECT_EQ(*number, 6u);
}

}  // namespace
