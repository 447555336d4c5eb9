// Leads threads through original code and out of it: to C++ functions, to the next thread's turn, and to reports.
#include "guest/processor.h"

#include <sys/syscall.h>
#include <ucontext.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <utility>

#include "guest/convention.h"
#include "guest/devices.h"
#include "guest/dispatch.h"
#include "guest/machine_code.h"
#include "guest/memory.h"
#include "guest/translations.h"
#include "guest/turns.h"
#include "guest/unhooked.h"
#include "platform/signal_stack.h"

constinit thread_local f64 g_fp_stack[8] = {};
constinit thread_local u32 g_fp_top = 0;

namespace guest {

constinit thread_local PauseRequest pause_request{};

namespace {

constinit thread_local ProcessorFault fault{};
constinit thread_local u32 stopped_at = 0;

// The floating-point state of original code while C++ runs: how it computes, and what it has left on the x87 stack, the
// top first. The console starts threads with 53-bit precision and without exceptions.
struct FloatState {
    u16 x87_control = 0x27F;
    u32 sse_control = default_sse_control;
    u32 begin = 0, end = 0;
    long double numbers[8] = {};

    static constexpr u16 default_x87_control = 0x37F;
    static constexpr u32 default_sse_control = 0x1F80;
    static constexpr u32 sse_events = 0x3F;  // what has happened, not how to compute

    void forget_exceptions() const;
    void give();
    void take();

    u32 count() const { return end - begin; }
    void keep(u32 count_before) { begin = std::max(begin, end - std::min(end, count_before)); }
};
constinit thread_local FloatState floats;

// How many numbers were on the x87 stack when the innermost C++ function was called. What lies above them has been left
// by functions whose caller expects no result; eight of them would fill the stack.
constinit thread_local u32 numbers_of_caller = 0;

/// Exceptions that wait must not strike C++, nor those of C++ the title.
void FloatState::forget_exceptions() const {
    constexpr u16 all_masked = 0x3F;
    if ((x87_control & all_masked) != all_masked) {
        asm volatile("fnclex");
    }
}

void FloatState::give() {
    forget_exceptions();
    asm volatile("fldcw %0" ::"m"(x87_control));
    if ((sse_control ^ default_sse_control) & ~sse_events) {
        asm volatile("ldmxcsr %0" ::"m"(sse_control));
    }
    while (end > begin) {
        asm volatile("fldt %0" ::"m"(numbers[--end]));
    }
    for (u32 i = g_fp_top > 8 ? g_fp_top - 8 : 0; i < g_fp_top; ++i) {
        asm volatile("fldl %0" ::"m"(g_fp_stack[i & 7]));
    }
    g_fp_top = 0;
}

void FloatState::take() {
    constexpr u16 kind = 0x4500, empty = 0x4100;
    asm volatile("fnstcw %0" : "=m"(x87_control));
    forget_exceptions();
    asm volatile("stmxcsr %0" : "=m"(sse_control));
    for (begin = end = 0; end < std::size(numbers); ++end) {
        u16 status;
        asm volatile("fxam; fnstsw %0" : "=a"(status));
        if ((status & kind) == empty) {
            break;
        }
        asm volatile("fstpt %0" : "=m"(numbers[end]));
    }
    asm volatile("fldcw %0" ::"m"(default_x87_control));
    if ((sse_control ^ default_sse_control) & ~sse_events) {
        asm volatile("ldmxcsr %0" ::"m"(default_sse_control));
    }
}

void heed_pause() {
    while (pause_request.is_made()) {
        end_turn();
        pause_request.pause();
        begin_turn();
    }
}

/// Lets the guest's memory begin where GS does.
void prepare_thread() {
    constexpr int set_gs = 0x1001;
    constinit static thread_local bool is_ready = false;
    if (!is_ready) {
        platform::use_signal_stack();
        syscall(SYS_arch_prctl, set_gs, base);
        is_ready = true;
    }
}

[[noreturn]] void fail(const ProcessorFault& reason);

/// Runs original code until it goes to a place without a translation; returns that.
u32 run_translated(u32 address, const u8* (*find_translation)(u32) = translation_of) {
    begin_turn();
    heed_pause();
    const u8* const code = find_translation(address);
    floats.give();
    const u32 target = run_translation(code);
    floats.take();
    end_turn();
    stopped_at = 0;
    if (fault.reason) {
        fail(std::exchange(fault, {}));
    }
    return target;
}

void fail(const ProcessorFault& reason) {
    stopped_at = reason.instruction;
    if (reason.instruction && memory_is_mapped(reason.address, 1) && reason.address) {
        // The end of a stack: C++ meets it in the same way.
        volatile u8* const place = host<volatile u8>(reason.address);
        *place = *place;
    }
    if (processor_fault) {
        processor_fault(reason);
    }
    std::fprintf(stderr, "[CPU] %s at 0x%08X (address 0x%08X)\n", reason.reason, reason.instruction, reason.address);
    std::abort();
}

/// Whether the code has just called a null or wild pointer, which is logged and returns 0 as for C++ callers.
/// Any other way out of the code means that its stack is damaged.
bool is_call_to_nowhere() {
    if (!memory_is_mapped(g_esp, 4)) {
        return false;
    }
    const u32 return_address = *host<u32>(g_esp);
    return return_address == return_trap || call_before(return_address).is_call;
}

const char* reason_of(int signal, const siginfo_t& info, bool is_write, u32 instruction) {
    if (signal == SIGSEGV) {
        return info.si_code == SI_KERNEL ? "Unaligned memory access"
               : is_write                ? "Invalid memory write"
                                         : "Invalid memory read";
    }
    if (signal == SIGFPE) {
        return info.si_code == FPE_INTDIV || info.si_code == FPE_INTOVF ? "Invalid division" : "Invalid arithmetic";
    }
    Instruction decoded;
    if (!decode(instruction, decoded) || decoded.info.mnemonic == ZYDIS_MNEMONIC_UD2) {
        return "Invalid instruction";
    }
    if (decoded.info.mnemonic == ZYDIS_MNEMONIC_AAM) {
        return "Invalid division";
    }
    return decoded.info.mnemonic == ZYDIS_MNEMONIC_INT3 ? "Breakpoint" : "Forbidden operation";
}

const void* interrupted_code(const void* context) {
    return reinterpret_cast<const void*>(static_cast<const ucontext_t*>(context)->uc_mcontext.gregs[REG_RIP]);
}

void on_turn_over(int, siginfo_t*, void* context) {
    if (!original_instruction(interrupted_code(context))) {
        pass_next_turn();  // C++ has locks that others may need during their turn
        return;
    }
    note_interruption(context);
    pass_turn();
    heed_pause();
    stopped_at = 0;
}

struct sigaction earlier_handlers[NSIG];

void on_fault(int signal, siginfo_t* info, void* context) {
    if (serve_fault(signal, *info, context)) {
        return;
    }
    const struct sigaction& earlier = earlier_handlers[signal];
    if (earlier.sa_flags & SA_SIGINFO) {
        earlier.sa_sigaction(signal, info, context);
    } else {
        std::signal(signal, SIG_DFL);  // the fault comes again and ends the program
    }
}

/// Calls a C++ function for original code.
void run_host_function(HostFunction function) {
    struct Scope {
        const u32 outer = std::exchange(numbers_of_caller, floats.count());
        ~Scope() {
            floats.keep(numbers_of_caller);
            numbers_of_caller = outer;
        }
    };
    const Scope scope;
    function();
}

void run_until_return(u32 address) {
    for (u32 target = address; target != return_trap;) {
        if (const HostFunction function = recomp_lookup(target)) {
            target = *host<u32>(g_esp);
            run_host_function(function);
        } else if (has_original_code(target)) {
            target = run_translated(target);
        } else if (const HostFunction kernel = recomp_lookup_kernel(target)) {
            trace_indirect(target);
            target = *host<u32>(g_esp);
            run_host_function(kernel);
        } else if (is_call_to_nowhere()) {
            enter_indirect(std::exchange(target, *host<u32>(g_esp)));
        } else {
            fail({"Jump to a place without code", 0, target});
        }
    }
}

/// A call of original code by C++ that has not returned yet.
class OpenCall {
  public:
    OpenCall() { innermost_ = this; }
    ~OpenCall() { innermost_ = outer_; }
    OpenCall(const OpenCall&) = delete;
    OpenCall& operator=(const OpenCall&) = delete;

    /// Whether the code that has just returned belongs to an outer call, to which it has jumped as longjmp does.
    bool has_returned_further_out() const {
        const OpenCall* call = outer_;
        while (call && call->place_ <= place_) {
            call = call->outer_;  // such a jump has left it before
        }
        return call && call->place_ < g_esp;
    }

  private:
    static constinit thread_local OpenCall* innermost_;

    const u32 place_ = g_esp;  // of the return address
    OpenCall* const outer_ = innermost_;
};
constinit thread_local OpenCall* OpenCall::innermost_ = nullptr;

/// Thrown through the C++ functions that original code has jumped over, with the result of the outer call.
struct JumpOut {
    u32 eax, edx, esp;
};

}  // namespace

static void run_call(u32 address, bool is_unhooked) {
    prepare_thread();
    numbers_of_caller = std::min(numbers_of_caller, floats.count());  // it may have taken some
    floats.keep(numbers_of_caller);
    const OpenCall call;
    try {
        run_until_return(is_unhooked ? run_translated(address, unhooked_translation_of) : address);
    } catch (const JumpOut& jump) {
        g_eax = jump.eax, g_edx = jump.edx, g_esp = jump.esp;
    }
    if (call.has_returned_further_out()) {
        throw JumpOut{g_eax, g_edx, g_esp};
    }
}

void run_original(u32 address) {
    run_call(address, false);
}

void run_unhooked(u32 address) {
    run_call(address, true);
}

TurnBreak::TurnBreak() : had_turn_(has_turn()) {
    if (had_turn_) {
        end_turn();
    }
}

TurnBreak::~TurnBreak() {
    if (had_turn_) {
        begin_turn();
        heed_pause();
        stopped_at = 0;
    }
}

void note_interruption(const void* context) {
    const auto& now = static_cast<const ucontext_t*>(context)->uc_mcontext.gregs;
    const void* const code = interrupted_code(context);
    if (const u32 instruction = original_instruction(code)) {
        const s64 stack = now[REG_RSP] + stack_move_at(code);
        note_registers(instruction, {now[REG_RAX], now[REG_RCX], now[REG_RDX], now[REG_RBX], stack, now[REG_RBP],
                                     now[REG_RSI], now[REG_RDI]});
    }
}

void note_registers(u32 instruction, const GeneralRegisters& registers) {
    u32* const places[] = {&g_eax, &g_ecx, &g_edx, &g_ebx, &g_esp, &g_ebp, &g_esi, &g_edi};
    for (std::size_t i = 0; i < registers.size(); ++i) {
        *places[i] = static_cast<u32>(registers[i]);
    }
    stopped_at = instruction;
}

u32 interrupted_original() {
    return stopped_at;
}

void code_loaded() {
    choose_substitutes();
    forget_translations();
}

void catch_faults() {
    struct sigaction action {};
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_RESTART;
    action.sa_sigaction = on_fault;
    for (const int signal : {SIGSEGV, SIGILL, SIGFPE}) {
        sigaction(signal, &action, &earlier_handlers[signal]);
    }
    action.sa_sigaction = on_turn_over;
    sigaction(turn_signal, &action, nullptr);
}

bool serve_fault(int signal, const siginfo_t& info, void* context) {
    auto& registers = static_cast<ucontext_t*>(context)->uc_mcontext.gregs;
    if (signal == SIGSEGV && serve_device_fault(info.si_addr, context)) {
        return true;
    }
    const u32 instruction = original_instruction(reinterpret_cast<const void*>(registers[REG_RIP]));
    if (!instruction) {
        return false;
    }
    if (signal != SIGSEGV || !is_jump_to_nowhere(info.si_addr)) {
        constexpr u64 write = 2;  // in the processor's error code
        const bool is_write = signal == SIGSEGV && registers[REG_ERR] & write;
        fault = {reason_of(signal, info, is_write, instruction), instruction,
                 signal == SIGSEGV && is_guest(info.si_addr) ? address_of(info.si_addr) : 0};
    }
    registers[REG_RSP] += stack_move_at(reinterpret_cast<const void*>(registers[REG_RIP]));
    registers[REG_RIP] = reinterpret_cast<greg_t>(way_out());
    return true;
}

f64 processor_pop() {
    return floats.begin < floats.end ? static_cast<f64>(floats.numbers[floats.begin++]) : 0;
}

f32 processor_xmm0() {
    return guest_vectors[0][0];
}

void processor_set_xmm0(f32 value) {
    guest_vectors[0][0] = value;
    guest_vectors[0][1] = guest_vectors[0][2] = guest_vectors[0][3] = 0;
}

u32& general_register(Register source) {
    switch (source) {
        case ECX:
            return g_ecx;
        case EDX:
            return g_edx;
        case EBX:
            return g_ebx;
        case ESI:
            return g_esi;
        case EDI:
            return g_edi;
        case EBP:
            return g_ebp;
        default:
            return g_eax;
    }
}

}  // namespace guest
