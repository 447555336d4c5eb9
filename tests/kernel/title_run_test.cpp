// How the kernel runs a whole title, from its entry point to its end.
#include <thread>

#include "kernel/dispatcher.h"
#include "kernel/threads.h"
#include "support/kernel_test.h"

namespace {

using namespace kernel;

// Runs a small title of three guest routines and checks which host threads carry them. The entry
// routine starts the main routine through the kernel and waits for it, and the main routine starts
// the later one in the same way. Each routine notes its host thread in a variable here, which the
// test reads once run_title has returned. A second test ends the process and checks what is still
// written on the way out.
std::thread::id entry_thread;
std::thread::id main_thread;
std::thread::id later_thread;

void later_routine(u32) {
    later_thread = std::this_thread::get_id();
}
GUEST_STDCALL(sub_001F0200, later_routine);

void start(u32 routine) {
    GuestLocal<u32> handle;
    EXPECT_EQ(call_kernel(255, handle.ptr(), 0u, 0u, 0u, 0u, routine, 0u, 0u, 0u, 0u), STATUS_SUCCESS);
    EXPECT_EQ(NtWaitForSingleObjectEx(*handle, 0, false, nullptr), STATUS_SUCCESS);
    NtClose(*handle);
}

void main_routine(u32) {
    main_thread = std::this_thread::get_id();
    start(0x1F'0200);
    call_kernel(258, 5u);
}
GUEST_STDCALL(sub_001F0210, main_routine);

void entry_routine(Arguments) {
    entry_thread = std::this_thread::get_id();
    const u32 stack = g_esp;
    const u32 thread_block = g_fs_base;
    start(0x1F'0210);
    // The main routine has run on this same host thread in the meantime, so its guest stack and
    // thread block must have been exchanged for the old ones.
    EXPECT_EQ(g_esp, stack);
    EXPECT_EQ(g_fs_base, thread_block);
    call_kernel(258, 0u);
}
GUEST_FUNCTION(sub_001F0220, entry_routine);

using TitleRunTest = KernelTest;

TEST_F(TitleRunTest, TheMainThreadRunsOnTheThreadThatStartedTheProgram) {
    run_title(0x1F'0220);
    EXPECT_EQ(entry_thread, std::this_thread::get_id());
    EXPECT_EQ(main_thread, entry_thread);
    // A default id stands for no thread, so this fails if the later routine has not run.
    EXPECT_NE(later_thread, std::thread::id());
    EXPECT_NE(later_thread, main_thread);
}

TEST(TitleEndTest, WritesWhatMustNotBeLost) {
    const auto end = [] {
        // Registered first, but written second: the routines run in reverse order.
        at_end([] { std::fprintf(stderr, "written second\n"); });
        at_end([] { std::fprintf(stderr, "written first\n"); });
        return_to_firmware(2);
    };
    EXPECT_EXIT(end(), testing::ExitedWithCode(0),
                "written first\nwritten second\n\\[EXIT\\] HalReturnToFirmware routine=2");
}

}  // namespace
