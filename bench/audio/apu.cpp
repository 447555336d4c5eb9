// What it costs to play all voices of the sound chip, filtered and into every output.
#include "audio/apu_core.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <memory>

#include "audio/apu_voices.h"
#include "kernel/memory.h"

using namespace audio;

namespace {

// Measures the processor time that mcpx_apu_frame takes when all voice records are in use. The
// voices share one heap block that holds their records, a page table and the samples; each voice
// loops, and all are started through fe_method before the clock starts. The timed loop then does
// nothing but play frames.
void play_voices(benchmark::State& state, Container container) {
    guest::memory_create();
    const u32 memory = kernel::heap_allocate(0x10000, guest::page_size);
    const auto apu = std::make_unique<MCPXAPUState>();
    apu->registers[VOICES] = memory;
    apu->registers[PAGES] = memory + 0x8000;
    apu->registers[SECTL] = SECTL_RUNS;
    // The three list heads lie 12 registers apart and start out empty, before the methods below
    // add voices.
    apu->registers[LISTS] = apu->registers[LISTS + 12] = apu->registers[LISTS + 24] = no_voice;
    *guest::host<u32>(memory + 0x8000) = memory + 0x9000;
    for (u32 i = 0; i < voice_count; ++i) {
        ApuVoice& voice = voice_record(*apu, i);
        voice.container = static_cast<u32>(container);
        voice.sample_kind = static_cast<u32>(SampleKind::signed_16);
        voice.loops = 1;
        voice.filter_mode = 1;
        // Each voice ends one sample later than the one before, so their loops do not wrap
        // together.
        voice.end = 1000 + i;
        fe_method(*apu, 0x120, 1 << 16);
        fe_method(*apu, 0x124, i);
    }
    const std::clock_t begin = std::clock();
    for (auto _ : state) {
        mcpx_apu_frame(*apu);
        benchmark::DoNotOptimize(apu->monitor);
    }
    const f64 per_frame =
        static_cast<f64>(std::clock() - begin) / CLOCKS_PER_SEC / static_cast<f64>(state.iterations());
    // chip_rate / frame_samples is the number of frames per second.
    state.counters["percent of a core"] = 100 * per_frame * chip_rate / frame_samples;
    state.counters["ns per voice"] = 1e9 * per_frame / voice_count;
    kernel::heap_free(memory);
}

BENCHMARK_CAPTURE(play_voices, pcm, Container::two_bytes);
BENCHMARK_CAPTURE(play_voices, adpcm, Container::adpcm);

}  // namespace
