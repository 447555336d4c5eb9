// Registers, and the chip's thread.
#include "nv2a/chip_registers.h"

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "guest/devices.h"
#include "guest/memory.h"
#include "kernel/memory.h"
#include "runtime/crash.h"

namespace nv2a {

namespace {

// A title starts the stream in one place and goes on in another, where only these two are of interest.
constexpr u32 start_registers = 0xFD00'3000, start_put = 0x240, start_get = 0x244;
constexpr u32 channel_registers = 0xFD80'0000, channel_put = 0x40, channel_get = 0x44;

// Shared between the threads of the title, which read and write registers, and the chip's thread,
// which follows the stream. That is why every member is atomic.
struct Chip {
    DmaRegisters dma;
    std::atomic<bool> has_begin = false;  // the title has said where the stream begins
    std::array<std::atomic<u32>, guest::page_size / sizeof(u32)> others{};  // only keep what is written
};
Chip& chip = *new Chip;  // never destroyed: its thread runs until the program ends

u32 read_register(u32 offset, u32, u32 put, u32 get) {
    // Each word of the page has its own entry, hence the offset divided by 4.
    return offset == put ? chip.dma.put.load() : offset == get ? chip.dma.get.load() : chip.others[offset / 4].load();
}

u32 read_start(u32 offset, u32 width) {
    return read_register(offset, width, start_put, start_get);
}

void write_start(u32 offset, u32 value, u32) {
    if (offset == start_put) {
        chip.dma.put = value;
    } else if (offset == start_get) {
        // The position is stored before the flag, so that run_chip, once it sees the flag, also
        // finds where to begin.
        chip.dma.get = value;
        chip.has_begin = true;
    } else {
        chip.others[offset / 4] = value;
    }
}

u32 read_channel(u32 offset, u32 width) {
    return offset == channel_put || offset == channel_get ? read_register(offset, width, channel_put, channel_get) : 0;
}

void write_channel(u32 offset, u32 value, u32) {
    if (offset == channel_put) {
        chip.dma.put = value;
        // Wakes run_chip, which sleeps while put and get are equal.
        chip.dma.put.notify_one();
    }
}

void run_chip() {
    runtime::watch_thread_for_crashes();
    GraphicsChip& graphics = *new GraphicsChip;
    PushBuffer buffer;
    while (true) {
        // Returns as soon as put differs from the get that was read for this call.
        chip.dma.put.wait(chip.dma.get);
        // Looks for the beginning at most once, and only if the title has not written one; the
        // exchange sets the flag in the same step.
        if (!chip.has_begin.exchange(true)) {
            chip.dma.get = push_buffer_begin(chip.dma.put);
        }
        // Keeps the physical address of a whole word: 0x80012346 becomes 0x00012344.
        buffer.get = chip.dma.get & 0x0FFF'FFFC;
        push_buffer_walk(buffer, graphics, chip.dma);
    }
}

}  // namespace

void graphics_chip_start() {
    // Without either variable no registers are connected and no thread starts.
    if (!std::getenv("RECOMP_PB_EXEC") && !std::getenv("RECOMP_PB_SCAN")) {
        return;
    }
    guest::connect_device({"NV2A start", start_registers, guest::page_size, read_start, write_start});
    guest::connect_device({"NV2A", channel_registers, guest::page_size, read_channel, write_channel});
    std::thread(run_chip).detach();
}

u32 push_buffer_begin(u32 put) {
    constexpr u32 physical = 0x0FFF'FFFC;
    const u32 first_word = *guest::host<u32>(guest::contiguous_window);
    // Low bits of 01 mark a jump, and the rest of the word is its target, where the stream begins.
    if ((first_word & 3) == 1) {
        return first_word & physical;
    }
    u32 begin = 0, size = 0;
    // Otherwise the stream is taken to begin with the memory block around put. Where no block is
    // found it begins at put itself, which skips what was written before.
    return xbox_ContiguousBlockOf(guest::contiguous_window + (put & physical), begin, size) ? begin & physical : put;
}

}  // namespace nv2a
