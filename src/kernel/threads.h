// The title's threads. Each is a thread of the host with a stack and a thread block in guest memory.
#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <vector>

#include "kernel/dispatcher.h"

namespace kernel {

/// The thread's record in guest memory, as far as anybody reads it.
struct KernelThread {
    DispatcherHeader header;  // signalled when the thread has ended
    u8 unknown_10[12];
    u32 stack_base;  // its highest address
    u32 stack_limit;
    u32 kernel_stack;
    u32 tls_data;
    u8 unknown_2C[6];
    s8 priority;
    u8 unknown_33[53];
    s32 apc_disable;  // negative inside critical regions
    u8 unknown_6C[4];
    s8 base_priority;
    u8 unknown_71[4];
    s8 suspend_count;
    u8 unknown_76;
    u8 has_terminated;
    u8 unknown_78[152];
    s64 create_time;
    s64 exit_time;
    u32 exit_status;
    u8 unknown_124[8];
    u32 id;
    u32 start_address;
    u8 unknown_134[12];
};
static_assert(offsetof(KernelThread, priority) == 0x32 && offsetof(KernelThread, apc_disable) == 0x68);
static_assert(offsetof(KernelThread, suspend_count) == 0x75 && offsetof(KernelThread, create_time) == 0x110);
static_assert(offsetof(KernelThread, id) == 0x12C && sizeof(KernelThread) == 0x140);

/// What a thread's FS register leads to.
struct ThreadBlock {
    u32 exception_list;  // -1: empty
    u32 stack_base;      // the end of the thread's own data (TLS), which the title finds by offsets from here
    u32 stack_limit;
    u8 unknown_0C[12];
    Ptr<ThreadBlock> self;
    Ptr<ThreadBlock> self_again;
    u32 processor;  // the address of `thread` below
    u8 irql;
    u8 unknown_25[3];
    Ptr<KernelThread> thread;
    u8 unknown_2C[0x2C];
    u32 is_running_dpc;  // whether the processor is in a deferred call
    u8 unknown_5C[0x228];
};
static_assert(offsetof(ThreadBlock, thread) == 0x28 && offsetof(ThreadBlock, is_running_dpc) == 0x58);
static_assert(sizeof(ThreadBlock) == 0x284);

/// The title's record of a function that a thread runs between its own steps.
struct KernelApc {
    u16 type;
    u8 is_for_user;
    u8 is_inserted;
    Ptr<KernelThread> thread;
    ListEntry entry;
    u32 kernel_routine;
    u32 rundown_routine;
    u32 routine;
    u32 context;
    u32 arguments[2];
};
static_assert(sizeof(KernelApc) == 40);

/// A function that a thread runs between its own steps, when it waits or calls the kernel.
struct Apc {
    u32 record;          // the title's own record of it, 0: none
    u32 kernel_routine;  // runs first and may change what follows; 0: none
    u32 routine;         // 0: none
    u32 context;
    u32 arguments[2];
    bool is_for_user;  // runs only in alertable waits
};

/// Who waits for what; lives on the waiting thread's stack.
struct Wait {
    std::span<const Waitable> objects;
    bool for_all;
    std::optional<u32> result;  // set by who ends the wait
};

struct Thread : RecordObject {
    Thread();
    ~Thread() override;

    Ptr<KernelThread> record() const { return Ptr<KernelThread>{body}; }

    Ptr<ThreadBlock> block;
    u32 stack = 0;   // 0: the host thread brings its own
    u32 locals = 0;  // a block for the thread's own data when it does not lie on the stack
    std::condition_variable wake;

    // Guarded by the dispatcher's lock.
    Wait* wait = nullptr;
    std::deque<Apc> apcs;
    std::vector<Ptr<KernelMutant>> mutants;  // that it owns
    bool is_alerted = false;
    std::atomic<u32> suspend_count{0};  // read without the lock too
};
using ThreadRef = std::shared_ptr<Thread>;

/// The calling thread. A host thread that the title did not start gets a record and a thread block on first use.
Thread& current_thread();

/// Holds the calling thread while it is suspended.
void pause_if_suspended();

/// Ends the calling thread from any depth of calls.
[[noreturn]] void exit_thread(u32 exit_code);

/// Lets a thread run a function in its next alertable wait, as finished file operations do.
void queue_user_apc(Thread& thread, u32 routine, u32 context, u32 argument1, u32 argument2);

struct ThreadStart {
    u32 stack_size;
    u32 locals_size;     // of the thread's own data
    u32 routine;         // stdcall, one argument
    u32 context;         // the argument
    u32 system_routine;  // called instead with routine and context when it is not 0
    bool is_suspended;
};

/// The size of each thread's own data, as the SDK computes it from the title's image.
u32 title_locals_size();

/// Starts a thread. Refused with a log line when host or console have no room for it.
u32 create_thread(const ThreadStart& start, u32& handle, u32* id);

u32 suspend_thread(Thread& thread, u32& previous);
u32 resume_thread(Thread& thread);  // returns how often it was suspended

s32 KeSetBasePriorityThread(Ptr<KernelThread> thread, s32 increment);

/// Makes a thread block for a host thread that runs guest code, to be stored as its g_fs_base; 0 on failure.
u32 thread_block_allocate();

// Guest stacks for host threads that call the title now and then: those of the timers, of the sound chip and of both
// USB controllers. Slot s begins at worker_stack_top(s) and grows down.
s32 worker_stack_allocate();  // a slot from 0 to 3, -1 when none is free
void worker_stack_free(s32 slot);
constexpr u32 worker_stack_top(s32 slot) {
    return (static_cast<u32>(slot) << 18) + 0x7BFFEC;
}

}  // namespace kernel
