// The title's threads: how they start, end, stop for a while, and lock each other out.
#include "kernel/threads.h"

#include <atomic>
#include <thread>

#include "kernel/critical_sections.h"
#include "kernel/timers.h"
#include "runtime/image.h"
#include "support/kernel_test.h"

namespace {

using namespace kernel;

enum Ordinal {
    delay = 99,
    raise_level = 129,
    lower_level = 161,
    resume_thread_handle = 224,
    suspend_thread_handle = 231,
    create_system_thread = 255,
    end_own_thread = 258,
    enter_section = 277,
    leave_section = 294,
};

// Code of the title, placed once for all tests.
constexpr u32 exit_code_place = 0x1E'D200;
constexpr u32 locals_code_place = 0x1E'D240;
constexpr u32 system_code_place = 0x1E'D260;
constexpr u32 count_code_place = 0x1E'D280;
constexpr u32 nested_code_place = 0x1E'D2C0;
constexpr u32 loop_code_place = 0x1E'D300;

/// Ends the thread three calls deep: original code, this function, the kernel.
void leave_thread(u32 exit_code) {
    const GuestLocal<u32> local;
    call_kernel(end_own_thread, exit_code);
    ADD_FAILURE() << "the thread goes on after its end";
}
GUEST_FUNCTION(sub_001F0000, leave_thread);

class ThreadsTest : public KernelTest {
  protected:
    static u32 start(u32 routine, u32 context, bool is_suspended = false, u32 stack_size = 8192) {
        GuestLocal<u32> handle;
        GuestLocal<u32> id;
        EXPECT_EQ(call_kernel(create_system_thread, handle.ptr(), 0u, stack_size, 0u, id.ptr(), routine, context,
                              u32{is_suspended}, 0u, 0u),
                  STATUS_SUCCESS);
        EXPECT_NE(*id, 0u);
        return *handle;
    }

    /// Waits for a thread's end and returns its exit code.
    static u32 join(u32 handle) {
        EXPECT_EQ(NtWaitForSingleObjectEx(handle, 0, false, nullptr), STATUS_SUCCESS);
        const u32 exit_code = Ptr<KernelThread> {
            find_object(handle)->body
            } -> exit_status;
        NtClose(handle);
        return exit_code;
    }
};

TEST_F(ThreadsTest, RunWithStackAndBlockAndReturnTheirExitCodes) {
    // mov eax,fs:[28h]; mov eax,[eax+12Ch]; add eax,[esp+4]; ret 4: the thread's id and its argument
    put_code(exit_code_place, {0x64, 0xA1, 0x28, 0, 0, 0, 0x8B, 0x80, 0x2C, 1, 0, 0, 0x03, 0x44, 0x24, 4, 0xC2, 4, 0});
    const u32 thread = start(exit_code_place, 1000);
    const u32 id = Ptr<KernelThread> {
        find_object(thread)->body
        } -> id;
    EXPECT_EQ(join(thread), id + 1000);
}

TEST_F(ThreadsTest, EndFromNestedCalls) {
    // push dword [esp+4]; mov eax,1F0000h; call eax; mov eax,1; ret 4
    put_code(nested_code_place, {0xFF, 0x74, 0x24, 4, 0xB8, 0, 0, 0x1F, 0, 0xFF, 0xD0, 0xB8, 1, 0, 0, 0, 0xC2, 4, 0});
    for (u32 i = 0; i < 20; ++i) {
        EXPECT_EQ(join(start(nested_code_place, 70 + i)), 70 + i);
    }
}

TEST_F(ThreadsTest, HaveDataOfTheirOwnAndBeginInASystemRoutine) {
    const GuestLocal<std::array<u32, 2>> first_values({41, 7});
    const u32 begin = first_values.ptr().address;
    const GuestLocal<runtime::ThreadLocals> locals({begin, begin + 8, nullptr, 0, 100});
    runtime::image_header->thread_locals = locals;
    // mov eax,fs:[4]; sub eax,[esp+4]; mov eax,[eax]; inc dword [eax]; mov eax,[eax]; ret 4
    put_code(locals_code_place,
             {0x64, 0xA1, 4, 0, 0, 0, 0x2B, 0x44, 0x24, 4, 0x8B, 0x00, 0xFF, 0x00, 0x8B, 0x00, 0xC2, 4, 0});
    // push [esp+8]; call [esp+8]; add eax,100; ret 8
    put_code(system_code_place, {0xFF, 0x74, 0x24, 8, 0xFF, 0x54, 0x24, 8, 0x83, 0xC0, 100, 0xC2, 8, 0});
    const u32 size = title_locals_size();
    for (int i = 0; i < 2; ++i) {
        const GuestLocal<u32> handle;
        EXPECT_EQ(call_kernel(create_system_thread, handle.ptr(), 0u, 8192u, size, 0u, locals_code_place, size, 0u, 0u,
                              system_code_place),
                  STATUS_SUCCESS);
        EXPECT_EQ(join(*handle), 142u);
    }
    runtime::image_header->thread_locals = nullptr;
}

TEST_F(ThreadsTest, StartSuspendedAndStopAnywhere) {
    // mov eax,[esp+4]; again: inc dword [eax]; cmp dword [eax+4],0; je again; ret 4
    put_code(loop_code_place, {0x8B, 0x44, 0x24, 4, 0xFF, 0x00, 0x83, 0x78, 4, 0, 0x74, 0xF8, 0xC2, 4, 0});
    struct Shared {
        volatile u32 counter;
        volatile u32 is_over;
    };
    const GuestLocal<Shared> shared;
    const auto expect_to_move = [&] {
        const u32 before = shared->counter;
        while (shared->counter == before) {
            std::this_thread::yield();
        }
    };
    const auto expect_to_stand = [&] {
        const u32 before = shared->counter;
        const s64 short_time = -5 * 10'000;
        KeDelayExecutionThread(0, false, &short_time);
        EXPECT_EQ(shared->counter, before);
    };
    const u32 thread = start(loop_code_place, shared.ptr().address, true);
    expect_to_stand();
    EXPECT_EQ(call_kernel(resume_thread_handle, thread, 0u), STATUS_SUCCESS);
    expect_to_move();
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(call_kernel(suspend_thread_handle, thread, 0u), STATUS_SUCCESS);
        expect_to_stand();
    }
    const GuestLocal<u32> previous;
    call_kernel(resume_thread_handle, thread, previous.ptr());
    EXPECT_EQ(*previous, 2u);
    expect_to_stand();
    call_kernel(resume_thread_handle, thread, previous.ptr());
    expect_to_move();
    shared->is_over = 1;
    join(thread);
}

TEST_F(ThreadsTest, TooManyAreRefused) {
    testing::internal::CaptureStderr();
    const GuestLocal<u32> handle;
    EXPECT_EQ(call_kernel(create_system_thread, handle.ptr(), 0u, 60u << 20, 0u, 0u, exit_code_place, 0u, 0u, 0u, 0u),
              STATUS_INSUFFICIENT_RESOURCES);
    EXPECT_EQ(*handle, 0u);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("[KERNEL] a thread cannot be started"), std::string::npos);
}

TEST_F(ThreadsTest, CriticalSectionsExcludeOtherThreads) {
    struct Shared {
        CriticalSection section;  // all zeros: never initialised
        u32 enter, leave;
        u32 counter;
        u32 rounds;
    };
    const GuestLocal<Shared> shared;
    shared->enter = export_address(enter_section);
    shared->leave = export_address(leave_section);
    shared->rounds = 20'000;
    // push ebx; push esi; mov ebx,[esp+12]; mov esi,[ebx+40]
    // again: push ebx; call [ebx+28]; push ebx; call [ebx+28]; mov eax,[ebx+36]; inc eax; mov [ebx+36],eax
    // push ebx; call [ebx+32]; push ebx; call [ebx+32]; dec esi; jnz again; pop esi; pop ebx; ret 4
    put_code(count_code_place, {0x53, 0x56, 0x8B, 0x5C, 0x24, 12,   0x8B, 0x73, 40,   0x53, 0xFF, 0x53, 28,   0x53,
                                0xFF, 0x53, 28,   0x8B, 0x43, 36,   0x40, 0x89, 0x43, 36,   0x53, 0xFF, 0x53, 32,
                                0x53, 0xFF, 0x53, 32,   0x4E, 0x75, 0xE6, 0x5E, 0x5B, 0xC2, 4,    0});
    const u32 threads[] = {start(count_code_place, shared.ptr().address),
                           start(count_code_place, shared.ptr().address)};
    const Ptr<CriticalSection> section = shared.ptr().as<CriticalSection>();
    for (u32 i = 0; i < shared->rounds; ++i) {
        RtlEnterCriticalSection(section);
        ++shared->counter;
        RtlLeaveCriticalSection(section);
    }
    join(threads[0]);
    join(threads[1]);
    EXPECT_EQ(shared->counter, 3 * shared->rounds);
    EXPECT_EQ(section->lock_count, -1);
    EXPECT_EQ(section->owner, 0u);

    EXPECT_TRUE(RtlTryEnterCriticalSection(section));
    EXPECT_TRUE(RtlTryEnterCriticalSection(section));
    EXPECT_EQ(section->owner, current_thread().body);
    std::thread([&] { EXPECT_FALSE(RtlTryEnterCriticalSection(section)); }).join();
    RtlLeaveCriticalSection(section);
    std::thread([&] {
        RtlLeaveCriticalSection(section);  // reported, and without effect
        EXPECT_FALSE(RtlTryEnterCriticalSection(section));
    }).join();
    RtlLeaveCriticalSection(section);
}

}  // namespace
