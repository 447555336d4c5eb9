// Copies original 32-bit code, instruction by instruction, into 64-bit code that the processor runs at its own speed.
#pragma once

#include <vector>

#include "guest/types.h"

namespace guest {

/// Some of the title's code, its end excluded.
struct CodeRange {
    u32 begin, end;
};

/// Translates all code that jumps lead to from an address, and returns what it has read. Calls are followed when they
/// are made, and what stands behind them when they return.
std::vector<CodeRange> translate(u32 address);

}  // namespace guest
