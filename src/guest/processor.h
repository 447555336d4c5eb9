// Runs the title's original 32-bit code: translated once into 64-bit code, which the processor runs at its own speed.
//
// Functions with a C++ body are never translated. Original code that calls one leaves, the function is called as
// ordinary C++, and the code goes on behind the call. So calls nest to any depth in both directions.
#pragma once

#include <csignal>

#include <array>
#include <atomic>

#include "guest/types.h"

namespace guest {

/// Runs original code at an address until it returns; arguments and return address are on the guest's stack.
void run_original(u32 address);

/// Tells that the title's code has been loaded or changed. Never to be called while original code runs.
void code_loaded();

/// Original code stops where it is when the count of its thread is not 0, and calls `pause`, which waits.
struct PauseRequest {
    const std::atomic<u32>* count;  // null: never
    void (*pause)();

    bool is_made() const { return count && *count != 0; }
};
extern constinit thread_local PauseRequest pause_request;

/// Waits until the thread that runs original code now has stopped: after that, every request made before is heeded.
void end_current_turn();

/// For a signal's handler, with its third argument: when the signal stopped the thread in original code, the guest
/// registers are brought up to date.
void note_interruption(const void* context);

/// The same for a thread that stops by itself; `registers` are numbered as in machine code.
using GeneralRegisters = std::array<s64, 8>;
void note_registers(u32 instruction, const GeneralRegisters& registers);

/// The instruction at which the calling thread was stopped in original code; 0 when it runs C++.
u32 interrupted_original();

/// Original code that cannot go on.
struct ProcessorFault {
    const char* reason;
    u32 instruction;  // its guest address, 0 when it is not known
    u32 address;      // the guest address that it could not reach, or 0
};

/// Handles the signals of faults and of turns, in place of whoever did so before; other faults go on to them.
void catch_faults();

/// Receives faults; the crash report puts itself here. It must not return.
inline void (*processor_fault)(const ProcessorFault& fault) = nullptr;

/// For the handlers of SIGSEGV, SIGILL and SIGFPE: lets original code end in a ProcessorFault, and serves C++ and
/// original code that reaches for a device. False when the fault has another reason.
bool serve_fault(int signal, const siginfo_t& info, void* context);

}  // namespace guest
