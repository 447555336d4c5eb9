// Events, semaphores and mutants, and threads that wait for them.
#include <atomic>
#include <thread>
#include <vector>

#include "kernel/threads.h"
#include "support/kernel_test.h"

namespace {

using namespace kernel;

// Checks events, semaphores, mutants and waits, partly by direct calls and partly by ordinal
// through call_kernel, as a title would reach them. Many checks poll an object with a timeout of
// zero: STATUS_TIMEOUT shows that it is not signalled, while a success also takes what the object
// gives, so the order of the checks matters. Where ownership or waking counts, run_threads brings
// in other threads.
constexpr s64 no_time = 0;
// Negative times are relative and count units of 100 ns, so 20 * 10'000 units make the 20 ms.
constexpr s64 short_time = -20 * 10'000;  // 20 ms from now

enum Ordinal {
    set_record = 145,
    initialize_event = 108,
    initialize_mutant = 110,
    close_handle = 187,
    create_event = 189,
    create_mutant = 192,
    create_semaphore = 193,
    pulse_event = 205,
    query_mutant = 213,
    release_mutant = 221,
    release_semaphore = 222,
    get_thread = 104,
    initialize_apc = 105,
    insert_apc = 118,
    wait_for_record = 159,
    wait_for_one = 233,
    wait_for_several = 235,
};

// Runs as the routine of an APC. Its first argument is the context given to initialize_apc, here
// the event's handle.
void signal(u32 event, u32, u32) {
    NtSetEvent(event, nullptr);
}
GUEST_STDCALL(sub_001F0140, signal);

class WaitsTest : public KernelTest {
  protected:
    // Serves events, mutants and semaphores alike, because their calls begin with the place for
    // the handle and the object attributes. The 0 for the attributes leaves the object without a
    // name.
    u32 create(u32 ordinal, auto... arguments) {
        GuestLocal<u32> handle;
        EXPECT_EQ(call_kernel(ordinal, handle.ptr(), 0u, arguments...), STATUS_SUCCESS);
        return *handle;
    }

    // A null timeout waits without limit. The default polls, but a successful poll still resets an
    // automatic event, lowers a semaphore's count or acquires a mutant.
    static u32 wait(u32 handle, const s64* timeout = &no_time) {
        return NtWaitForSingleObjectEx(handle, 0, false, timeout);
    }
};

TEST_F(WaitsTest, EventsLetOneOrAllGoOn) {
    const u32 automatic = create(create_event, 1u, 0u);
    EXPECT_EQ(wait(automatic), STATUS_TIMEOUT);
    EXPECT_EQ(wait(automatic, &short_time), STATUS_TIMEOUT);
    NtSetEvent(automatic, nullptr);
    // Signals do not add up: after two of them one wait succeeds and the next finds nothing.
    NtSetEvent(automatic, nullptr);
    EXPECT_EQ(wait(automatic), STATUS_SUCCESS);
    EXPECT_EQ(wait(automatic), STATUS_TIMEOUT);

    const u32 manual = create(create_event, 0u, 1u);
    EXPECT_EQ(wait(manual), STATUS_SUCCESS);
    EXPECT_EQ(wait(manual), STATUS_SUCCESS);
    s32 previous = 0;
    NtSetEvent(manual, &previous);
    EXPECT_EQ(previous, 1);
    NtClearEvent(manual);
    EXPECT_EQ(wait(manual), STATUS_TIMEOUT);

    std::atomic<u32> woken = 0;
    std::thread setter([&] {
        while (woken < 3) {  // each signal lets exactly one go on, whoever it is
            const u32 before = woken;
            NtSetEvent(automatic, nullptr);
            // The next signal has to wait until this one has woken somebody. Setting an event that
            // is still signalled changes nothing, so one of the three threads would otherwise be
            // left waiting for ever.
            while (woken == before) {
                std::this_thread::yield();
            }
        }
    });
    run_threads(3, [&](u32) { return wait(automatic, nullptr) + woken++; });
    setter.join();
    EXPECT_EQ(wait(automatic), STATUS_TIMEOUT);
    EXPECT_EQ(call_kernel(close_handle, automatic), STATUS_SUCCESS);
    EXPECT_EQ(wait(automatic), STATUS_INVALID_HANDLE);
}

TEST_F(WaitsTest, SeeWhatIsSignalledWhileTheyBegin) {
    constexpr u32 no_routine = 0, for_kernel = 0;
    constexpr s64 long_time = -20 * s64{10'000'000};
    const u32 event = create(create_event, 1u, 0u);
    const GuestLocal<KernelApc> apc;
    call_kernel(initialize_apc, apc.ptr(), call_kernel(get_thread), no_routine, no_routine, 0x1F'0140u, for_kernel,
                event);
    EXPECT_EQ(call_kernel(insert_apc, apc.ptr(), 0u, 0u, 0) & 1, 1u);
    // The thread queues the APC to itself, so nobody else sets the event. A wait that missed this
    // signal would last its full 20 s and return STATUS_TIMEOUT.
    EXPECT_EQ(wait(event, &long_time), STATUS_SUCCESS);
}

TEST_F(WaitsTest, RecordsInGuestMemoryWorkWithoutHandles) {
    // An event that the title has made by itself, byte for byte.
    const GuestLocal<DispatcherHeader> event(DispatcherHeader{DispatcherType::synchronization_event, 0, 4, 0, 1});
    // The record starts with signal state 1, so even a wait without a limit returns, and as a
    // synchronization event it falls back to 0.
    EXPECT_EQ(call_kernel(wait_for_record, event.ptr(), 0u, 0u, 0u, 0u), STATUS_SUCCESS);
    EXPECT_EQ(event->signal_state, 0);
    EXPECT_EQ(event_set(event.ptr().address), STATUS_SUCCESS);
    EXPECT_EQ(event->signal_state, 1);
    // Neither number leads to an event: the first has the form of a handle, 0x4800'0000 plus an
    // index, and the second is an address that cannot be read. Both must come back as a failure.
    EXPECT_FALSE(succeeded(event_set(0x4800'3FFF)));
    EXPECT_FALSE(succeeded(event_set(0x5000'0000)));
}

TEST_F(WaitsTest, SemaphoresCountAndKeepTheirLimit) {
    // The count begins at 1 and the limit is 2.
    const u32 semaphore = create(create_semaphore, 1, 2);
    EXPECT_EQ(wait(semaphore), STATUS_SUCCESS);
    EXPECT_EQ(wait(semaphore), STATUS_TIMEOUT);
    EXPECT_EQ(call_kernel(release_semaphore, semaphore, 3, 0u), STATUS_SEMAPHORE_LIMIT_EXCEEDED);
    // The count is 0 here, so a release by 2 just fits. Had the refused release by 3 added
    // anything, this one would exceed the limit too.
    EXPECT_EQ(call_kernel(release_semaphore, semaphore, 2, 0u), STATUS_SUCCESS);
    EXPECT_EQ(run_threads(2, [&](u32) { return wait(semaphore, nullptr); }), (std::vector<u32>{0, 0}));
}

TEST_F(WaitsTest, MutantsBelongToOneThread) {
    // The 1 makes the creating thread the owner at once, so the wait below is its second
    // acquisition and two releases are needed to let go.
    const u32 mutant = create(create_mutant, 1u);
    EXPECT_EQ(wait(mutant), STATUS_SUCCESS);  // a second time
    // The sum checks two statuses with one number: the wait times out, and the release is refused
    // to a thread that does not own the mutant.
    const auto from_outside = [&](u32) { return wait(mutant) + call_kernel(release_mutant, mutant, 0u); };
    EXPECT_EQ(run_threads(1, from_outside)[0], STATUS_TIMEOUT + STATUS_MUTANT_NOT_OWNED);
    EXPECT_EQ(call_kernel(release_mutant, mutant, 0u), STATUS_SUCCESS);
    EXPECT_EQ(call_kernel(release_mutant, mutant, 0u), STATUS_SUCCESS);
    EXPECT_EQ(call_kernel(release_mutant, mutant, 0u), STATUS_MUTANT_NOT_OWNED);
    // A thread that ends as its owner leaves it to the next one, who is told.
    EXPECT_EQ(run_threads(1, [&](u32) { return wait(mutant); })[0], STATUS_SUCCESS);
    EXPECT_EQ(wait(mutant, nullptr), STATUS_ABANDONED_WAIT_0);
    // Abandonment is told once. This wait is a plain second acquisition by the new owner.
    EXPECT_EQ(wait(mutant), STATUS_SUCCESS);
    // Memory that served as a mutant, and serves something else when its owner ends, stays as it is.
    const GuestLocal<KernelMutant> record;
    run_threads(1, [&](u32) {
        // The 1 makes this thread the owner, and the assignment then wipes the record while the
        // thread still runs.
        call_kernel(initialize_mutant, record.ptr(), 1u);
        *record = {};
        return 0u;
    });
    // Releasing an abandoned mutant would set its signal state to 1, so 0 shows that the thread's
    // end has not touched the record.
    EXPECT_EQ(record->header.signal_state, 0);
}

TEST_F(WaitsTest, WaitsForSeveralObjects) {
    const u32 handles[] = {create(create_event, 1u, 0u), create(create_event, 1u, 1u), create(create_semaphore, 1, 1)};
    const auto wait_for = [&](u32 type) { return NtWaitForMultipleObjectsEx(3, handles, type, 0, false, &no_time); };
    constexpr u32 all = 0, any = 1;
    EXPECT_EQ(wait_for(all), STATUS_TIMEOUT);
    EXPECT_EQ(wait_for(any), STATUS_WAIT_0 + 1u);  // which the failed wait for all has left signalled
    // The wait for any has used up the second event. The semaphore still counts 1, so the wait for
    // all now lacks just the event that the late thread sets.
    NtSetEvent(handles[0], nullptr);
    std::thread late([&] { NtSetEvent(handles[1], nullptr); });
    EXPECT_EQ(NtWaitForMultipleObjectsEx(3, handles, all, 0, false, nullptr), STATUS_SUCCESS);
    late.join();
    // Nothing is left, which shows that the wait for all has taken from all three objects.
    EXPECT_EQ(wait_for(any), STATUS_TIMEOUT);
    EXPECT_EQ(NtWaitForMultipleObjectsEx(0, handles, any, 0, false, nullptr), STATUS_INVALID_PARAMETER);
    // The limit is 64 objects. The list holds three handles, so the count must be refused before
    // the list is read.
    EXPECT_EQ(NtWaitForMultipleObjectsEx(65, handles, any, 0, false, nullptr), STATUS_INVALID_PARAMETER);
    for (const u32 no_list : {0u, 0x5000'0000u}) {
        EXPECT_EQ(call_kernel(wait_for_several, 2u, no_list, any, 0u, 0u, 0u), STATUS_ACCESS_VIOLATION);
        EXPECT_EQ(call_kernel(158, 2u, no_list, any, 0u, 0u, 0u, 0u, 0u), STATUS_ACCESS_VIOLATION);
    }
}

TEST_F(WaitsTest, NamedEventsAreShared) {
    const GuestText text("Frame");
    // The length is 5 without the closing zero and 6 with it.
    const GuestLocal<AnsiString> name(AnsiString{5, 6, text});
    const GuestLocal<ObjectAttributes> attributes(ObjectAttributes{0, name, ObjectAttributes::open_existing});
    u32 first = 0, again = 0, third = 0;
    EXPECT_EQ(NtCreateEvent(first, attributes, DispatcherType::synchronization_event, false), STATUS_SUCCESS);
    // With open_existing a known name yields a second handle to the same event, and the status
    // says that it existed. The signal through one handle and the wait through the other prove
    // that they share it.
    EXPECT_EQ(NtCreateEvent(again, attributes, DispatcherType::synchronization_event, false),
              STATUS_OBJECT_NAME_EXISTS);
    NtSetEvent(first, nullptr);
    EXPECT_EQ(wait(again), STATUS_SUCCESS);
    attributes->flags = 0;
    EXPECT_EQ(NtCreateEvent(third, attributes, DispatcherType::synchronization_event, false),
              STATUS_OBJECT_NAME_COLLISION);
    NtClose(first);
    NtClose(again);
    // Both handles are closed, and the name has gone with them. Even without open_existing the
    // event can therefore be created anew.
    EXPECT_EQ(NtCreateEvent(third, attributes, DispatcherType::synchronization_event, false), STATUS_SUCCESS);
    NtClose(third);
}

TEST_F(WaitsTest, FullHandleTableIsRefused) {
    u32 handle = create(create_event, 1u, 0u);
    std::vector<u32> handles;
    testing::internal::CaptureStderr();
    u32 copy = 0;
    while (succeeded(NtDuplicateObject(handle, copy, 0))) {
        handles.push_back(copy);
    }
    EXPECT_NE(testing::internal::GetCapturedStderr().find("[KERNEL] all 16383 handles"), std::string::npos);
    EXPECT_GT(handles.size(), 12000u) << "earlier tests have left some open";
    EXPECT_EQ(copy, 0u);
    for (const u32 opened : handles) {
        // The lower 14 bits hold the index, which gives 16384 places. Index 0 is no valid handle,
        // hence the 16383 in the message.
        EXPECT_EQ(opened & 0xFFFF'C000, 0x4800'0000u);
        // The table is shared by the whole process: without this, later tests could open nothing.
        NtClose(opened);
    }
    EXPECT_EQ(NtClose(0x4800'0000), STATUS_INVALID_HANDLE);
    EXPECT_EQ(NtClose(handle), STATUS_SUCCESS);
}

}  // namespace
