// Where all threads of the program are, for a look at one that stands still.
#pragma once

namespace runtime {

/// Appends the call stacks of all threads to a text file.
void dump_stacks(const char* path);

}  // namespace runtime
