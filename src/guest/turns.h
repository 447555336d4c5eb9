// Only one thread runs original code at a time, as on the console, whose single processor made every instruction
// atomic.
#pragma once

#include <csignal>

namespace guest {

/// Waits for the calling thread's turn. Whoever has it keeps it for a millisecond when others wait; short calls of C++
/// in between do not end it.
void begin_turn();

/// The calling thread runs C++ now: others may run original code.
void end_turn();

/// Lets the threads that wait go first.
void pass_turn();

/// Waits until the thread that runs original code now has stopped.
void end_current_turn();

/// Sent to the thread that runs original code when its turn is over. Ignored by those that do not.
inline constexpr int turn_signal = SIGURG;

}  // namespace guest
