// Copies original 32-bit code, instruction by instruction, into 64-bit code that the processor runs at its own speed.
#pragma once

#include <vector>

#include "guest/types.h"

namespace guest {

/// Some of the title's code, its end excluded.
struct CodeRange {
    u32 begin, end;
};

/// A call in translated code that goes through the table until the distance to the function is written into it.
struct DirectCall {
    u32 function;
    u8* distance;
};

struct TranslatedCode {
    std::vector<CodeRange> ranges;  // that have been read
    std::vector<DirectCall> calls;
};

/// Translates all code that jumps lead to from an address. Calls are followed when they are made, and what stands
/// behind them when they return.
TranslatedCode translate(u32 address);

}  // namespace guest
