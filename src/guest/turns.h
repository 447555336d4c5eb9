// Only one thread runs original code at a time, as on the console, whose single processor made every instruction
// atomic.
#pragma once

#include <csignal>

namespace guest {

/// Waits for the calling thread's turn. Whoever has it keeps it for a tenth of a millisecond when others wait; short
/// calls of C++ in between do not end it.
void begin_turn();

/// The calling thread runs C++ now: others may run original code.
void end_turn();

/// Whether the calling thread has its turn.
bool has_turn();

/// Lets the threads that wait go first.
void pass_turn();

/// The same at the next begin of a turn, for a thread that can't stop where it is.
void pass_next_turn();

/// While it lives, others may run original code, as they may during all C++. For what original code reaches without a
/// call, as devices are: it may have to wait for those others. In a thread that runs C++ anyway it does nothing.
class TurnBreak {
  public:
    TurnBreak();
    ~TurnBreak();
    TurnBreak(const TurnBreak&) = delete;
    TurnBreak& operator=(const TurnBreak&) = delete;

  private:
    const bool had_turn_;
};

/// Sent to the thread that runs original code when its turn is over.
inline constexpr int turn_signal = SIGURG;

}  // namespace guest
