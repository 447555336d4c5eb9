// The beginning and the end of the kernel, for who starts and stops the program.
//
//   kernel::start();                      after the image has been loaded and its imports linked
//   kernel::run_title(entry);             returns when the title has ended by itself
//   kernel::end_program(0);
#pragma once

#include <atomic>
#include <string>

#include "guest/types.h"

namespace kernel {

/// Describes the console to the title; starts the clock, and the thread that runs timers and the vertical blank.
void start();

/// Ends that thread; then the kernel may be started again.
void stop();

/// Runs the title's entry point on the calling thread. The first thread that it starts, the title's main thread,
/// runs inside this call too. Returns when both have ended.
void run_title(u32 entry);

/// Has a function called when the program ends, the latest one first: what must not be lost is written there. It must
/// call neither at_end nor end_program.
void at_end(void (*function)());

/// Called when the title ends by itself, before the program does.
inline void (*title_ends)() = nullptr;

/// Set with the title's first picture. One that ends before has given up, and the player is told.
inline std::atomic<bool> title_shows_pictures = false;

/// Ends the program from any thread, while others still run. Says why when nothing can be lost any more: whoever reads
/// that may keep the program waiting.
[[noreturn]] void end_program(int exit_code, const std::string& reason = "");

/// Ends the program because of an exception that nobody handles, with a crash report.
[[noreturn]] void raise_status(u32 status);

/// Ends the program as the title does when it reboots the console or starts another program.
[[noreturn]] void return_to_firmware(u32 routine);

}  // namespace kernel
