// What it costs to follow a million words of commands, as most frames have them: states, constants, programs and
// vertices, but nothing that is drawn.
#include <benchmark/benchmark.h>

#include <memory>

#include "kernel/memory.h"
#include "nv2a/push_buffer_walker.h"

namespace nv2a {
namespace {

// Times push_buffer_walk over one block of contiguous guest memory, filled once before the timing
// starts. Each command is a header, with the parameter count from bit 18 up, and parameter words
// that are skipped over, not written. Buffer and registers are rebuilt in each round, so that all
// walks cover the same words; the chip is kept.
void walk_command_words(benchmark::State& state) {
    constexpr u32 word_count = 1'000'000;
    guest::memory_create();
    const Ptr<void> memory = kernel::MmAllocateContiguousMemoryEx(word_count * 4, 0, ~0u, guest::page_size, 4);
    u32* const words = guest::host<u32>(memory.address);
    u32 count = 0;
    const auto put = [&](Method method, u32 parameters) {
        words[count++] = static_cast<u32>(method) | parameters << 18;
        count += parameters;
    };
    // One pass takes 8 headers and 134 parameters, 142 words, so the margin of 200 keeps the last
    // one inside the block: 7041 passes end at 999,822.
    while (count < word_count - 200) {
        put(Method::blend_source, 4);
        put(Method::depth_test_enable, 1);
        put(Method::texture_offset, 8);
        put(Method::combiner_colour_inputs, 8);
        put(Method::program_constants_load, 1);
        put(Method::program_constants, 32);
        put(Method::immediate_floats_4, 64);
        put(Method::array_offsets, 16);
    }
    const u32 begin = memory.address % guest::ram_size;
    const auto chip = std::make_unique<GraphicsChip>();
    for (auto _ : state) {
        PushBuffer buffer{.get = begin};
        DmaRegisters registers{.put = begin + count * 4, .get = begin};
        push_buffer_walk(buffer, *chip, registers);
    }
    state.SetItemsProcessed(state.iterations() * count);
    kernel::MmFreeContiguousMemory(memory);
}
BENCHMARK(walk_command_words)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace nv2a
