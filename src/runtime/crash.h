// Reports what ends the program against its will: in full in vexa_crash.log, in short on standard error.
#pragma once

#include <atomic>
#include <string>

namespace runtime {

/// A line that belongs into every report, such as that the title's file has been changed.
inline std::string crash_note;

/// Watches for faults, uncaught exceptions and original code that cannot go on. After the report the program ends
/// with the signal that it would have ended with, so that its exit code is never 0.
void watch_for_crashes();

/// Called when the report is written, before the program ends. The crashed thread calls it, and may hold any lock.
inline std::atomic<void (*)()> after_crash_report = nullptr;

/// Called before the program ends otherwise: waits for ever when a report is being written, which ends the program.
void give_way_to_crash();

/// Gives the calling thread a place where even an overflow of its own stack can be reported.
void watch_thread_for_crashes();

}  // namespace runtime
