// Where all threads of the program are, for a look at one that stands still.
#pragma once

/// Appends the call stacks of all threads to a text file.
void vexa_StackDumpTo(const char* path);
