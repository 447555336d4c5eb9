// The SDK's threads, events and waits.
#include <thread>

#include "hle/last_error.h"
#include "hle/system_calls.h"
#include "kernel/threads.h"
#include "support/kernel_test.h"

namespace {

using namespace hle;

// Takes one guest thread through a handshake. The test sets `begin`, the routine notes its id and
// sets `done`, and the thread's own handle is signalled when it ends. The handles and the id
// travel in a shared Work, which must outlive the thread.
constexpr u32 timeout = 258;
constexpr u32 for_ever = ~0u;

struct Work {
    u32 begin;
    u32 done;
    u32 thread_id;
};

u32 thread_routine(Ptr<Work> work) {
    sdk_object_wait(work->begin, for_ever);
    work->thread_id = sdk_thread_get_id();
    sdk_event_set(work->done);
    return 7;
}
GUEST_STDCALL(sub_001F0300, thread_routine);

using ThreadCallsTest = KernelTest;

TEST_F(ThreadCallsTest, ThreadsAndEventsWorkTogether) {
    const GuestLocal<Work> work;
    work->begin = sdk_event_create(nullptr, 0, 0, nullptr);
    // The 1 makes this event stay set after a wait, so the later reset is what causes the second
    // timeout.
    work->done = sdk_event_create(nullptr, 1, 0, nullptr);
    u32 id = 0;
    const u32 thread = sdk_thread_create(nullptr, 8192, thread_routine, work.ptr(), 0, &id);
    EXPECT_NE(thread, 0u);
    EXPECT_EQ(sdk_thread_set_priority(thread, -2), 1u);
    // The thread still waits for `begin`, so `done` cannot be set yet.
    EXPECT_EQ(sdk_object_wait(work->done, 0), timeout);
    EXPECT_EQ(sdk_event_set(work->begin), 1u);
    EXPECT_EQ(sdk_object_wait(work->done, for_ever), 0u);
    EXPECT_EQ(sdk_object_wait(thread, for_ever), 0u);
    EXPECT_EQ(work->thread_id, id);
    EXPECT_NE(id, sdk_thread_get_id());
    EXPECT_EQ(sdk_event_reset(work->done), 1u);
    EXPECT_EQ(sdk_object_wait(work->done, 1), timeout);
    for (const u32 handle : {thread, work->begin, work->done}) {
        EXPECT_EQ(sdk_handle_close(handle), 1u);
    }
    EXPECT_EQ(sdk_object_wait(thread, for_ever), ~0u);
    EXPECT_EQ(sdk_get_last_error(), ERROR_INVALID_HANDLE);
}

}  // namespace
