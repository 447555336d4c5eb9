// Keeps each thread's interrupt level, and knows which routine the title has connected to which device.
#include "kernel/interrupts.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdio>
#include <mutex>
#include <vector>

#include "kernel/exports.h"
#include "kernel/threads.h"

namespace kernel {

namespace {

// Delivers the title's interrupts and models interrupt levels as a lock. The title fills a record
// in its own memory and connects it to a line; the thread of a device then looks up that line,
// borrows a guest stack and calls the routine at the record's level. Changes of level go through
// set_irql, which takes raised_mutex when a thread rises to dispatch level and gives it back when
// the thread sinks below. The table of lines and the mask of disabled ones are atomic, so a lookup
// takes no lock.
struct KernelInterrupt {
    u32 routine;
    u32 context;
    u32 line;
    u32 irql;
    u8 is_connected;
    u8 is_shared;
    u8 mode;
    u8 unknown_13;
    u32 count;
    u8 unknown_18[88];  // code of the console's kernel
};
static_assert(sizeof(KernelInterrupt) == 112);

constexpr u32 line_count = 32;
constexpr u32 first_vector = 0x30;  // the processor's number for line 0
constexpr u32 highest_device_irql = 26;

std::array<std::atomic<u32>, line_count> connected{};
std::atomic<u32> disabled_lines{0};  // a bit for each

std::mutex raised_mutex;                   // held by the thread that runs at dispatch level or above
thread_local bool needs_no_mutex = false;  // its interrupt is overdue

std::mutex holders_mutex;
// Allocated and never destroyed, so threads that still run while the program ends can use the
// list.
std::vector<const Thread*>& holders = *new std::vector<const Thread*>;  // threads above the lowest level
std::atomic<u32> holder_count{0};

void note_holder(const Thread& thread, bool is_raised) {
    const std::scoped_lock lock(holders_mutex);
    if (is_raised) {
        holders.push_back(&thread);
    } else {
        std::erase(holders, &thread);
    }
    holder_count = static_cast<u32>(holders.size());
}

// Locks only when the level crosses the border at DISPATCH_LEVEL. Going from 0 to 2 to 28 takes
// the mutex once, at the first step, and going on to 1 gives it back; the thread stays among the
// holders until it reaches 0. A second lock by the same thread would be undefined for std::mutex.
u8 set_irql(u8 level) {
    Thread& thread = current_thread();
    u8& irql = thread.block->irql;
    const u8 previous = irql;
    if (previous < DISPATCH_LEVEL && level >= DISPATCH_LEVEL && !needs_no_mutex) {
        raised_mutex.lock();
    }
    // Written only once the mutex is held: a thread that still waits for it keeps its old level
    // and does not count as a holder.
    irql = level;
    if ((previous == PASSIVE_LEVEL) != (level == PASSIVE_LEVEL)) {
        note_holder(thread, level != PASSIVE_LEVEL);
    }
    if (previous >= DISPATCH_LEVEL && level < DISPATCH_LEVEL && !needs_no_mutex) {
        raised_mutex.unlock();
    }
    return previous;
}

}  // namespace

bool run_interrupt(InterruptLine line) {
    const Ptr<KernelInterrupt> interrupt{connected_interrupt(static_cast<u32>(line))};
    if (!interrupt) {
        return false;
    }
    const u8 previous = irql_enter_interrupt(static_cast<u8>(interrupt->irql));
    ++interrupt->count;
    const bool is_own =
        Callback<bool(Ptr<KernelInterrupt>, u32), Stdcall>{interrupt->routine}(interrupt, interrupt->context);
    irql_leave_interrupt(previous);
    return is_own;
}

InterruptResult interrupt_title(InterruptLine line, bool is_overdue) {
    if (!connected_interrupt(static_cast<u32>(line))) {
        return InterruptResult::unheard;
    }
    current_thread();
    const s32 stack = worker_stack_allocate();
    if (stack < 0) {
        return InterruptResult::unheard;
    }
    g_eax = g_ecx = g_edx = g_ebx = g_esi = g_edi = 0;
    g_esp = worker_stack_top(stack);
    // Set around the whole call, so that entering and leaving both skip the mutex. If just one of
    // them did, it would stay locked, or be unlocked without being held.
    needs_no_mutex = is_overdue;
    const bool is_own = run_interrupt(line);
    needs_no_mutex = false;
    worker_stack_free(stack);
    return is_own ? InterruptResult::claimed : InterruptResult::declined;
}

static u8 KfRaiseIrql(u8 level) {
    // A raise never lowers the level: asking for 2 at level 28 stays at 28 and returns 28.
    return set_irql(std::max(level, current_thread().block->irql));
}
KERNEL_FASTCALL(160, KfRaiseIrql)

static void KfLowerIrql(u8 level) {
    set_irql(std::min(level, current_thread().block->irql));
}
KERNEL_FASTCALL(161, KfLowerIrql)

static u8 KeRaiseIrqlToDpcLevel() {
    return KfRaiseIrql(DISPATCH_LEVEL);
}
KERNEL_FUNCTION(129, KeRaiseIrqlToDpcLevel)

static u8 KeRaiseIrqlToSynchLevel() {
    return KfRaiseIrql(SYNCH_LEVEL);
}
KERNEL_FUNCTION(130, KeRaiseIrqlToSynchLevel)

static u8 KeGetCurrentIrql() {
    return current_thread().block->irql;
}
KERNEL_FUNCTION(103, KeGetCurrentIrql)

static u32 HalGetInterruptVector(u32 line, u8& irql) {
    irql = static_cast<u8>(highest_device_irql - std::min(line, highest_device_irql));
    return first_vector + line;
}
KERNEL_FUNCTION(44, HalGetInterruptVector)

static void KeInitializeInterrupt(KernelInterrupt& interrupt, u32 routine, u32 context, u32 vector, u8 irql, u32 mode,
                                  bool is_shared) {
    // A vector below first_vector wraps to a huge line, which KeConnectInterrupt refuses. Fields
    // not listed, count among them, become 0.
    interrupt = {routine, context, vector - first_vector, irql, false, is_shared, static_cast<u8>(mode)};
}
KERNEL_FUNCTION(109, KeInitializeInterrupt)

static bool KeConnectInterrupt(Ptr<KernelInterrupt> interrupt) {
    u32 nobody = 0;
    // Fails when the line is taken, even by this same record, because the exchange succeeds only
    // on 0. The range check comes first, since it guards the index and the shift below.
    if (interrupt->line >= line_count ||
        !connected[interrupt->line].compare_exchange_strong(nobody, interrupt.address)) {
        return false;
    }
    disabled_lines &= ~(1u << interrupt->line);
    interrupt->is_connected = true;
    return true;
}
KERNEL_FUNCTION(98, KeConnectInterrupt)

static bool KeDisconnectInterrupt(Ptr<KernelInterrupt> interrupt) {
    u32 own = interrupt.address;
    // Clears the line only if this record holds it, so a record that was never connected cannot
    // remove another one.
    if (interrupt->line >= line_count || !connected[interrupt->line].compare_exchange_strong(own, 0)) {
        return false;
    }
    interrupt->is_connected = false;
    return true;
}
KERNEL_FUNCTION(100, KeDisconnectInterrupt)

static void HalEnableSystemInterrupt(u32 line, u32) {
    disabled_lines &= ~(1u << line % line_count);
}
KERNEL_FUNCTION(43, HalEnableSystemInterrupt)

static void HalDisableSystemInterrupt(u32 line) {
    disabled_lines |= 1u << line % line_count;
}
KERNEL_FUNCTION(39, HalDisableSystemInterrupt)

/// Runs a function that no interrupt routine may disturb.
static bool KeSynchronizeExecution(Ptr<KernelInterrupt> interrupt, u32 routine, u32 context) {
    // At a level of 2 or more this takes raised_mutex, which also holds back a routine that is not
    // overdue.
    const u8 previous = KfRaiseIrql(static_cast<u8>(interrupt->irql));
    const bool result = Callback<bool(u32), Stdcall>{routine}(context);
    KfLowerIrql(previous);
    return result;
}
KERNEL_FUNCTION(153, KeSynchronizeExecution)

u32 connected_interrupt(u32 line) {
    return line < line_count && !(disabled_lines >> line & 1) ? connected[line].load() : 0;
}

u8 irql_enter_interrupt(u8 level) {
    return set_irql(level);
}

void irql_leave_interrupt(u8 previous) {
    set_irql(previous);
}

u32 irql_raised_count() {
    // Threads at APC_LEVEL count too, though they do not hold raised_mutex.
    return holder_count;
}

bool irql_blocks_interrupts() {
    return irql_raised_count() > 0;
}

void irql_log_holders() {
    const std::scoped_lock lock(holders_mutex);
    for (const Thread* thread : holders) {
        std::fprintf(stderr, "[KERNEL] thread %u runs at interrupt level %u\n", thread->record()->id,
                     thread->block->irql);
    }
}

}  // namespace kernel
