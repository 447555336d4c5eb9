// Looks through the image's machine code for who calls whom and who uses a word, without running any of it.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "guest/types.h"

namespace extras {

/// A call, or a jump to another function.
struct CodeCall {
    u32 place;
    u32 target;
};
std::vector<CodeCall> find_calls();

/// An instruction that names a word of the title's memory.
struct WordUse {
    u32 place;
    u32 word;
    bool writes;
};
std::vector<WordUse> find_uses(std::span<const u32> words);

/// The bytes of arguments that a function of the image removes from the stack, as far as its straight way tells.
std::optional<u32> bytes_removed_by(u32 function);

/// Where the function begins that a place belongs to, as far as calls and our own functions tell.
u32 function_around(u32 place, std::span<const CodeCall> calls);

}  // namespace extras
