// Starts the kernel, and ends the program in good order.
#include "kernel/kernel.h"

#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <vector>

#include "guest/processor.h"
#include "guest/registers.h"
#include "guest/special_instructions.h"
#include "kernel/clock.h"
#include "kernel/exports.h"
#include "kernel/files.h"
#include "kernel/kernel_data.h"
#include "kernel/log.h"
#include "kernel/system.h"
#include "kernel/timers.h"
#include "platform/message_box.h"
#include "runtime/crash.h"
#include "runtime/later_writes.h"
#include "runtime/start_up.h"

namespace kernel {

namespace {

// Starts the kernel's services and brings the title's ways of ending the program to one place.
// Shutdowns, reboots, bug checks and unhandled exceptions all arrive in end_program; exceptions
// pass through fail first, which hands them to the processor_fault hook. end_program takes
// end_mutex and keeps it, finishes the files, runs the functions given to at_end, flushes the
// output and leaves through _exit.
std::mutex end_mutex;
std::vector<void (*)()> end_functions;

// Lies in the title's memory, so its layout is fixed: five words and 15 arguments make 80 bytes.
struct ExceptionRecord {
    u32 code;
    u32 flags;
    Ptr<ExceptionRecord> inner;
    u32 address;
    u32 argument_count;
    u32 arguments[15];
};
static_assert(sizeof(ExceptionRecord) == 80);

[[noreturn]] void fail(u32 code, u32 address) {
    char reason[64];
    std::snprintf(reason, sizeof(reason), "the title raised the exception 0x%08X", code);
    std::fprintf(stderr, "[KERNEL] %s at 0x%08X\n", reason, address);
    // The hook is optional. If it is unset or returns, the program still ends with exit code 1.
    if (guest::processor_fault) {
        guest::processor_fault({reason, address, 0});
    }
    end_program(1);
}

}  // namespace

void start() {
    *guest::host<u32>(debugger_data + 4) = 1;  // no debugger is there
    guest::time_stamp_counter = read_time_stamp_counter;
    system_start();
    clock_update_data();
    // The thread starts last, when system_start and clock_update_data have done their work.
    start_timer_thread();
}

void stop() {
    stop_timer_thread();
}

void at_end(void (*function)()) {
    const std::scoped_lock lock(end_mutex);
    end_functions.push_back(function);
}

void end_program(int exit_code, const std::string& reason) {
    runtime::give_way_to_crash();
    end_mutex.lock();  // for ever: a second thread that wants to end the program waits here
    // _exit runs no destructors, so this lock is held until the process is gone.
    const std::unique_lock no_more_writes = finish_files();
    while (!end_functions.empty()) {
        void (*const function)() = end_functions.back();
        end_functions.pop_back();
        function();
    }
    runtime::finish_writing();
    if (!reason.empty()) {
        std::fprintf(stderr, "[EXIT] %s\n", reason.c_str());
    }
    // _exit does not flush the streams, so what they still buffer would be lost without this.
    std::fflush(nullptr);
    runtime::give_way_to_crash();
    runtime::finish_log();
    // Other threads still use the program's objects, so these are not destroyed.
    _exit(exit_code);
}

void raise_status(u32 status) {
    // The title gives no address here, so the word on top of the guest's stack stands in for it.
    fail(status, *guest::host<u32>(g_esp));
}

KERNEL_DATA(88, "KdDebuggerEnabled", debugger_data)
KERNEL_DATA(89, "KdDebuggerNotPresent", debugger_data + 4)
KERNEL_DATA(162, "KiBugCheckData", bug_check_data)

constexpr u32 halt = 0;

static void HalReturnToFirmware(u32 routine) {
    if (title_ends) {
        title_ends();
    }
    if (const std::string next = describe_launch_data(); !next.empty()) {
        std::fprintf(stderr, "[EXIT] the title asks for another program: %s\n", next.c_str());
    }
    // A title that halts the console gets no message; one that asks for another routine before its
    // first picture does.
    if (!title_shows_pictures && routine != halt) {
        platform::show_message("Velkin Run",
                               "The game has ended before its first picture. The last lines of vexa_run.log tell what "
                               "it was looking for. With debug_logs = true in vexa.toml, xbox_kernel.log tells more at "
                               "the next start.");
    }
    return_to_firmware(routine);
}
KERNEL_FUNCTION(49, HalReturnToFirmware)

static void HalInitiateShutdown() {
    return_to_firmware(halt);
}
KERNEL_FUNCTION(360, HalInitiateShutdown)

static bool HalIsResetOrShutdownPending() {
    return false;
}
KERNEL_FUNCTION(358, HalIsResetOrShutdownPending)

static void KeBugCheckEx(u32 code, u32 argument1, u32 argument2, u32 argument3, u32 argument4) {
    char reason[128];
    // At its longest the text has 94 characters, so it is not cut.
    std::snprintf(reason, sizeof(reason), "the title has found a fatal error: 0x%08X (0x%X, 0x%X, 0x%X, 0x%X)", code,
                  argument1, argument2, argument3, argument4);
    end_program(1, reason);
}
KERNEL_FUNCTION(96, KeBugCheckEx)

static void KeBugCheck(u32 code) {
    KeBugCheckEx(code, 0, 0, 0, 0);
}
KERNEL_FUNCTION(95, KeBugCheck)

static void RtlRaiseException(const ExceptionRecord& record) {
    constexpr u32 thread_name = 0x406D'1388;  // tells a debugger the name of a thread
    // Naming a thread is only a message to a debugger, so the call returns and the title goes on.
    // Every other code ends the program.
    if (record.code != thread_name) {
        // An address of 0 in the record is replaced by the word on top of the guest's stack.
        fail(record.code, record.address ? record.address : *guest::host<u32>(g_esp));
    }
}
KERNEL_FUNCTION(302, RtlRaiseException)

static void ExRaiseException(const ExceptionRecord& record) {
    RtlRaiseException(record);
}
KERNEL_FUNCTION(26, ExRaiseException)

static void RtlRaiseStatus(u32 status) {
    raise_status(status);
}
KERNEL_FUNCTION(303, RtlRaiseStatus)

static void ExRaiseStatus(u32 status) {
    raise_status(status);
}
KERNEL_FUNCTION(27, ExRaiseStatus)

void return_to_firmware(u32 routine) {
    log(LogLevel::information, "HAL", "HalReturnToFirmware: routine=%u (exiting)", routine);
    end_program(0, "HalReturnToFirmware routine=" + std::to_string(routine));
}

}  // namespace kernel
