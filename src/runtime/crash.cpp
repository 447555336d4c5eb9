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
#include <memory>

#include "guest/devices.h"
#include "guest/memory.h"
#include "guest/processor.h"
#include "runtime/call_stacks.h"

namespace runtime {

namespace {

constexpr char log_path[] = "vexa_crash.log";
constexpr unsigned longest_report = 10;  // seconds
constexpr int fatal_signals[] = {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT};

// Why the program is about to abort, when something knows better than the signal.
thread_local char abort_reason[256] = {};

struct SignalStack {
    static constexpr std::size_t size = 256 << 10;

    std::unique_ptr<char[]> memory{new char[size]};

    SignalStack() { use({memory.get(), 0, size}); }
    ~SignalStack() { use({nullptr, SS_DISABLE, 0}); }

    static void use(const stack_t& stack) { sigaltstack(&stack, nullptr); }
};

/// Lets one thread report. A fault in the report itself, or a report without end, ends the program all the same.
void begin_report() {
    static std::atomic<pid_t> reporter{0};
    pid_t nobody = 0;
    if (!reporter.compare_exchange_strong(nobody, gettid())) {
        if (nobody == gettid()) {
            _exit(1);
        }
        for (;;) {
            pause();
        }
    }
    std::signal(SIGALRM, SIG_DFL);
    alarm(longest_report);
}

void report(const char* reason, const void* instruction) {
    dprintf(STDERR_FILENO, "[CRASH] %s\n", reason);
    write_guest_calls(STDERR_FILENO, 5);

    const int log = open(log_path, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (log >= 0) {
        dprintf(log, "%s\n", reason);
        write_call_stacks(log, instruction);
        close(log);
        dprintf(STDERR_FILENO, "[CRASH] all that is known is in %s\n", log_path);
    }
}

void describe_access(char* reason, std::size_t size, const char* what, const void* address) {
    if (guest::is_guest(address)) {
        const u32 target = guest::address_of(address);
        const guest::Region* region = guest::memory_region(target);
        std::snprintf(reason, size, "%s at guest address 0x%08X (%s)", what, target,
                      region ? region->name : "not mapped");
    } else {
        std::snprintf(reason, size, "%s at host address %p", what, address);
    }
}

void describe_signal(char* reason, std::size_t size, int signal, const siginfo_t& info) {
    switch (signal) {
        case SIGSEGV:
        case SIGBUS:
            describe_access(reason, size, "Invalid memory access", info.si_addr);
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
    if (signal == SIGSEGV && guest::serve_device_fault(info->si_addr, context)) {
        return;
    }
    begin_report();
    char reason[sizeof(abort_reason)];
    describe_signal(reason, sizeof(reason), signal, *info);
    const auto& registers = static_cast<ucontext_t*>(context)->uc_mcontext.gregs;
    report(reason, reinterpret_cast<const void*>(registers[REG_RIP]));

    // Held back until this handler returns.
    std::signal(signal, SIG_DFL);
    raise(signal);
}

[[noreturn]] void on_terminate() {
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
    const int length = std::snprintf(abort_reason, sizeof(abort_reason), "%s in the title's code at 0x%08X",
                                     fault.reason, fault.instruction);
    if (fault.address) {
        const auto used = static_cast<std::size_t>(length);
        std::snprintf(abort_reason + used, sizeof(abort_reason) - used, ", address 0x%08X", fault.address);
    }
    std::abort();
}

}  // namespace

void watch_for_crashes() {
    prepare_call_stacks();
    watch_thread_for_crashes();
    struct sigaction action {};
    action.sa_sigaction = on_signal;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK;
    for (const int signal : fatal_signals) {
        sigaction(signal, &action, nullptr);
    }
    std::set_terminate(on_terminate);
    guest::processor_fault = on_processor_fault;
}

void watch_thread_for_crashes() {
    thread_local const SignalStack stack;
}

}  // namespace runtime
