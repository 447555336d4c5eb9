// Reports what ends the program against its will: in full in vexa_crash.log, in short on standard error.
#pragma once

namespace runtime {

/// Watches for faults, uncaught exceptions and original code that cannot go on. After the report the program ends
/// with the signal that it would have ended with, so that its exit code is never 0.
void watch_for_crashes();

/// Called before the program ends otherwise: waits for ever when a report is being written, which ends the program.
void give_way_to_crash();

/// Gives the calling thread a place where even an overflow of its own stack can be reported.
void watch_thread_for_crashes();

}  // namespace runtime
