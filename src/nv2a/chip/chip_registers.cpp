// Registers, and the chip's thread.
#include "nv2a/chip/chip_registers.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "guest/devices.h"
#include "guest/memory.h"
#include "kernel/memory.h"
#include "nv2a/chip/gpu_renderer.h"
#include "nv2a/chip/push_buffer_report.h"
#include "runtime/crash.h"
#include "runtime/log_limit.h"

namespace nv2a {

namespace {

// A title starts the stream in one place and goes on in another, where only these two are of interest.
constexpr u32 start_registers = 0xFD00'3000, start_put = 0x240, start_get = 0x244;
constexpr u32 channel_registers = 0xFD80'0000, channel_put = 0x40, channel_get = 0x44;

// Shared between the title's threads, which get here through the register functions, and the
// chip's thread, hence the atomics.
struct Chip {
    DmaRegisters dma;
    std::atomic<u32> requests = 0;        // grows with each word about new commands
    std::atomic<bool> has_begin = false;  // the title has said where the stream begins
    std::array<std::atomic<u32>, guest::page_size / sizeof(u32)> others{};  // only keep what is written
};
Chip& chip = *new Chip;  // never destroyed: its thread runs until the program ends

// Both pages show the same put and get, whichever of them was written. Offsets must lie within one
// page, as the others are indexed by word.
u32 read_register(u32 offset, u32, u32 put, u32 get) {
    return offset == put ? chip.dma.put.load() : offset == get ? chip.dma.get.load() : chip.others[offset / 4].load();
}

u32 read_start(u32 offset, u32 width) {
    return read_register(offset, width, start_put, start_get);
}

// Nothing here wakes the chip's thread; only a put written to the channel does.
void write_start(u32 offset, u32 value, u32) {
    if (offset == start_put) {
        chip.dma.put = value;
    } else if (offset == start_get) {
        chip.dma.get = value;
        // Set after the position is stored, so a thread that sees the flag sees the position too.
        chip.has_begin = true;
    } else {
        chip.others[offset / 4] = value;
    }
}

u32 read_channel(u32 offset, u32 width) {
    return offset == channel_put || offset == channel_get ? read_register(offset, width, channel_put, channel_get) : 0;
}

void trace_wrap(u32 before, u32 now) {
    static const bool is_on = std::getenv("RECOMP_PB_WRAP_TRACE") != nullptr;
    static runtime::LogLimit limit(8);
    if (is_on && now < before && limit.passes()) {
        std::fprintf(stderr, "  [NV2A] pushbuffer wrapped (0x%08X -> 0x%08X)\n", before, now);
    }
}

void write_channel(u32 offset, u32 value, u32) {
    if (offset == channel_put) {
        // Must come before the store, since it compares the old put with the new one.
        trace_wrap(chip.dma.put, value);
        chip.dma.put = value;
        // Raised after the put is stored, so the woken thread finds the new end of the commands.
        ++chip.requests;
        chip.requests.notify_one();
    }
}

/// RECOMP_PB_REPORT_MS: so often, as long as the title uses the chip.
class ReportTimer {
  public:
    // Only asked after a walk through the stream, so an idle title causes no reports.
    bool is_due() {
        const auto now = std::chrono::steady_clock::now();
        const bool is_over = now - last_ >= interval_;
        last_ = is_over ? now : last_;
        return is_over;
    }

  private:
    static std::chrono::milliseconds interval() {
        const char* const text = std::getenv("RECOMP_PB_REPORT_MS");
        // Text that is no number counts as 0 and so gives the minimum of 100 ms; without the
        // variable it is ten seconds.
        return std::chrono::milliseconds(text ? std::max(std::atoi(text), 100) : 10'000);
    }
    std::chrono::milliseconds interval_ = interval();
    std::chrono::steady_clock::time_point last_ = std::chrono::steady_clock::now();
};

void run_chip() {
    runtime::watch_thread_for_crashes();
    const bool is_traced = std::getenv("RECOMP_NV2A_TRACE") != nullptr;
    GraphicsChip& graphics = *new GraphicsChip;
    // With RECOMP_PB_SCAN alone the stream is walked just for its statistics.
    graphics.only_counts = !std::getenv("RECOMP_PB_EXEC");
    PushBuffer buffer;
    ReportTimer reports;
    for (u32 seen = 0;;) {
        // Returns at once when the count has moved on during the last walk, so no request is lost.
        // Several requests may be served by one walk.
        chip.requests.wait(seen);
        seen = chip.requests;
        graphics.draws_on_card = nv2a_gpu_enabled() && nv2a_gpu_start();
        // The exchange lets the guess be made once at most, and not at all when the title has
        // written a get.
        if (!chip.has_begin.exchange(true)) {
            chip.dma.get = push_buffer_begin(chip.dma.put);
        }
        // Keeps a physical address in whole words: 0x8001'2346 becomes 0x0001'2344.
        buffer.get = chip.dma.get & 0x0FFF'FFFC;
        push_buffer_walk(buffer, graphics, chip.dma);
        if (reports.is_due()) {
            nv2a_pb_scan_report(graphics, buffer);
            if (is_traced) {
                std::fprintf(stderr, "  [NV2A] DMA_PUT = 0x%08X  DMA_GET = 0x%08X\n", chip.dma.put.load(),
                             chip.dma.get.load());
            }
        }
    }
}

}  // namespace

void graphics_chip_start() {
    // Only the presence of a variable counts, not its value.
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
    // The lowest two bits being 01 mark a jump, and the rest is its goal: 0x0012'3001 leads to
    // 0x0012'3000.
    if ((first_word & 3) == 1) {
        return first_word & physical;
    }
    u32 begin = 0, size = 0;
    // When no block contains the put, the put itself is the begin, and nothing before it is
    // walked.
    return kernel::contiguous_block_of(guest::contiguous_window + (put & physical), begin, size) ? begin & physical
                                                                                                 : put;
}

}  // namespace nv2a
