// Catches what ends the program against its will, and writes the reports.
#include "runtime/crash.h"

#include <fcntl.h>
#include <ucontext.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>

#include "guest/memory.h"
#include "guest/processor.h"
#include "guest/registers.h"
#include "platform/message_box.h"
#include "platform/signal_stack.h"
#include "runtime/call_stacks.h"

namespace runtime {

namespace {

// The ways to a report meet in on_signal. A fault arrives there as its own signal; an uncaught
// exception or a processor fault first leaves its text in abort_reason and aborts, and SIGABRT
// brings the same thread there. begin_report lets one thread through, which writes the short
// report to standard error and the full one to the log, calls after_crash_report, tells the player
// and raises the signal again with its default action. Other threads that crash or call
// give_way_to_crash wait meanwhile.
constexpr char log_path[] = "vexa_crash.log";
constexpr unsigned longest_report = 60;  // seconds; takes less than one, but for busy computers
constexpr int fatal_signals[] = {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT};

// Why the program is about to abort, when something knows better than the signal.
thread_local char abort_reason[256] = {};

// Never set back to 0, so only the first crash is reported.
std::atomic<pid_t> reporter{0};  // the thread that writes a report

/// Lets one thread report. A fault in the report itself, or a report without end, ends the program all the same.
void begin_report() {
    pid_t nobody = 0;
    // On failure, nobody receives the thread that came first. If it is this one, its report has
    // raised a different signal; a repeat of the same one is blocked during its handler, and the
    // kernel ends the program.
    if (!reporter.compare_exchange_strong(nobody, gettid())) {
        if (nobody == gettid()) {
            _exit(1);
        }
        give_way_to_crash();
    }
    std::signal(SIGALRM, SIG_DFL);
    alarm(longest_report);
}

void report(const char* reason, const void* instruction) {
    // Standard error comes first, so that the essentials are told even when the log cannot be
    // opened.
    print(STDERR_FILENO, "[CRASH] %s\n", reason);
    write_guest_calls(STDERR_FILENO, 5);
    write_exception_handler(STDERR_FILENO);
    print(STDERR_FILENO, "%s", crash_note.c_str());

    const int log = open(log_path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (log >= 0) {
        print(log, "%s\n%s", reason, crash_note.c_str());
        write_exception_handler(log);
        write_call_stacks(log, instruction);
        close(log);
        print(STDERR_FILENO, "[CRASH] all that is known is in %s\n", log_path);
    }
}

void tell_player() {
    char message[512];
    std::snprintf(message, sizeof(message),
                  "%sA fault has ended the game. vexa_crash.log beside the program tells where, and FIRST_DISC.md how "
                  "you can help to find it.",
                  crash_note.c_str());
    platform::show_message("Velkin Run", message);
}

/// Whether a thread that cannot reach an address has left its stack by calling too deep.
bool is_overflow(s64 address, s64 stack_pointer) {
    // In bytes, 65,536 to either side. With the stack pointer at 0x20000, a fault at 0x1F000 is
    // 4,096 away and counts as an overflow; one at address 0 is 131,072 away and does not.
    constexpr s64 largest_frame = 64 << 10;
    return std::abs(address - stack_pointer) < largest_frame;
}

/// `stack` is the host's stack pointer.
void describe_access(char* reason, std::size_t size, const void* address, s64 stack) {
    if (guest::is_guest(address)) {
        const u32 target = guest::address_of(address);
        const guest::Region* region = guest::memory_region(target);
        std::snprintf(reason, size, "%s at guest address 0x%08X (%s)",
                      is_overflow(target, g_esp) ? "Stack overflow" : "Invalid memory access", target,
                      region ? region->name : "not mapped");
    } else if (is_overflow(reinterpret_cast<s64>(address), stack)) {
        std::snprintf(reason, size, "Stack overflow at host address %p", address);
    } else {
        std::snprintf(reason, size, "Invalid memory access at host address %p", address);
    }
}

void describe_signal(char* reason, std::size_t size, int signal, const siginfo_t& info, s64 stack) {
    switch (signal) {
        case SIGSEGV:
        case SIGBUS:
            describe_access(reason, size, info.si_addr, stack);
            break;
        case SIGILL:
            std::snprintf(reason, size, "Invalid instruction");
            break;
        case SIGFPE:
            std::snprintf(reason, size, "Invalid arithmetic, such as a division by zero");
            break;
        default:
            std::snprintf(reason, size, "%s", abort_reason[0] ? abort_reason : "The program has given up");
    }
}

void on_signal(int signal, siginfo_t* info, void* context) {
    // A fault that is served here lets the interrupted code go on, so this must come before the
    // thread claims the report.
    if (guest::serve_fault(signal, *info, context)) {
        return;
    }
    begin_report();
    char reason[sizeof(abort_reason)];
    const auto& registers = static_cast<ucontext_t*>(context)->uc_mcontext.gregs;
    describe_signal(reason, sizeof(reason), signal, *info, registers[REG_RSP]);
    report(reason, reinterpret_cast<const void*>(registers[REG_RIP]));
    // The log is closed by now: a fault in what follows costs nothing of it.
    if (const auto function = after_crash_report.load()) {
        function();
    }
    tell_player();

    // Held back until this handler returns.
    std::signal(signal, SIG_DFL);
    // The signal stays pending while its handler runs, then ends the program by its default
    // action. A shell shows SIGSEGV, number 11, as exit code 139.
    raise(signal);
}

[[noreturn]] void on_terminate() {
    // This text remains when there is no current exception, or one that does not derive from
    // std::exception.
    std::snprintf(abort_reason, sizeof(abort_reason), "Uncaught exception");
    if (const std::exception_ptr current = std::current_exception()) {
        try {
            std::rethrow_exception(current);
        } catch (const std::exception& exception) {
            std::snprintf(abort_reason, sizeof(abort_reason), "Uncaught exception: %s", exception.what());
        } catch (...) {
        }
    }
    std::abort();
}

void on_processor_fault(const guest::ProcessorFault& fault) {
    char place[64] = "", address[64] = "";
    if (fault.instruction) {
        std::snprintf(place, sizeof(place), " in the title's code at 0x%08X", fault.instruction);
    }
    // An address of 0 is left out if the instruction is known. If both are 0, it is printed all
    // the same, so that the text has at least one number.
    if (fault.address || !fault.instruction) {
        std::snprintf(address, sizeof(address), ", address 0x%08X", fault.address);
    }
    std::snprintf(abort_reason, sizeof(abort_reason), "%s%s%s", fault.reason, place, address);
    std::abort();
}

}  // namespace

void watch_for_crashes() {
    // The symbols' state and the signal stack must exist before a handler is installed that may
    // need them at once.
    prepare_call_stacks();
    watch_thread_for_crashes();
    struct sigaction action {};
    action.sa_sigaction = on_signal;
    // A thread that has overflowed its stack has no room there for the handler. Handlers hold for
    // the whole process, but a signal stack for one thread, so further threads need
    // watch_thread_for_crashes.
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (const int signal : fatal_signals) {
        sigaction(signal, &action, nullptr);
    }
    std::set_terminate(on_terminate);
    guest::processor_fault = on_processor_fault;
}

void give_way_to_crash() {
    // pause returns after any handled signal, hence the loop. The reporting thread itself passes,
    // or it would wait for its own report.
    while (reporter != 0 && reporter != gettid()) {
        pause();
    }
}

void watch_thread_for_crashes() {
    platform::use_signal_stack();
}

}  // namespace runtime
