// Follows the stream of commands that a title writes into its memory for the graphics chip.
#pragma once

#include <atomic>

#include "nv2a/chip/method_executor.h"

namespace nv2a {

/// Where the chip is in the stream. Commands may lie in blocks that the stream calls, one level deep.
struct PushBuffer {
    u32 get = 0;  // physical address of the next word
    u32 return_address = 0;
    bool is_in_call = false;

    // The command whose words are not all there yet
    u32 subchannel = 0, method = 0, words_left = 0;
    bool increases = false;

    // For reports
    u32 segments = 0, words = 0, jumps = 0, calls = 0, unknown_words = 0;
};

/// What the title and the chip tell each other: up to where commands are written, and up to where they are carried out.
struct DmaRegisters {
    std::atomic<u32> put = 0, get = 0;
};

/// Carries commands out until there are no more. A stream that never gets there is given up after a round or two.
void push_buffer_walk(PushBuffer& buffer, GraphicsChip& chip, DmaRegisters& registers);

}  // namespace nv2a
