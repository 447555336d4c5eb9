// Runs the title's original 32-bit code on a processor library, one instance for each thread, on the same memory.
//
// Nothing watches the running code. Each place where C++ takes over holds a trap instruction instead: the
// first byte of every bound function, the kernel's export page, and the return address of calls from C++.
// A trap ends the run; the function behind it is called as ordinary C++, and the code goes on behind the
// call. So calls nest to any depth in both directions.
#pragma once

#include <atomic>

#include "guest/types.h"

namespace guest {

/// Runs original code at an address until it returns; arguments and return address are on the guest's stack.
void run_original(u32 address);

/// For reports about a thread that was stopped somewhere: brings its guest registers up to date when it runs original
/// code, and returns the address of the block of code that it is in; else returns 0.
u32 interrupted_original();

/// Tells that the title's code has been loaded: sets the traps at the entries of all C++ functions. Never to be called
/// while original code runs.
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

/// Original code that cannot go on.
struct ProcessorFault {
    const char* reason;
    u32 instruction;  // its guest address, 0 when it is not known
    u32 address;      // the guest address that it could not reach, or 0
};

/// Receives faults; the crash report puts itself here. It must not return.
inline void (*processor_fault)(const ProcessorFault& fault) = nullptr;

}  // namespace guest
