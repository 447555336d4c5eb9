// Where a thread is: its call stacks on the host and in the guest, with names.
#pragma once

namespace runtime {

/// Writes a text of at most 1,023 characters, also where nothing may allocate memory: the thread may have been
/// interrupted while it did.
[[gnu::format(printf, 2, 3)]] void print(int file, const char* format, ...);

/// Writes the calling thread's guest registers and both of its call stacks, latest call first. `instruction` is the
/// host's instruction at which the thread stopped, or null. Uses nothing that a signal handler may not use.
void write_call_stacks(int file, const void* instruction);

/// Writes the latest calls of the guest only.
void write_guest_calls(int file, int most);

/// Names the title's own handler for exceptions, if there is one: such handlers do not run here.
void write_exception_handler(int file);

/// Reads the program's symbols' places ahead of need.
void prepare_call_stacks();

}  // namespace runtime
