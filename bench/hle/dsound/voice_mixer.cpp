// What it costs to mix many voices, each with a rate and a place of its own.
#include "hle/dsound/voice_mixer.h"

#include <benchmark/benchmark.h>

#include <ctime>
#include <vector>

#include "hle/dsound/dsound_calls.h"
#include "hle/dsound/sound_output.h"
#include "kernel/memory.h"

using namespace hle;

namespace {

// Measures the mixing of looping 3-D voices, for several formats and both renderers. start_voices
// creates and starts the buffers in guest memory; mix_voices then moves every voice before each
// block and renders it. Moving is part of the measured time. The size, 73,728 bytes, is a multiple
// of the block sizes used below: 2048 blocks of 36 bytes or 1024 of 72.
constexpr u32 sound_size = 36 * 2048;  // bytes, whole blocks of every format

/// Fills all voices with looping 3-D sounds.
std::vector<Ptr<void>> start_voices(u32 count, const WaveFormat& format) {
    guest::memory_create();
    mixer_started = true;
    g_esp = 0x3F0'0000;
    const GuestLocal<WaveFormat> shared_format(format);
    std::vector<Ptr<void>> buffers(count);
    for (u32 i = 0; i < count; ++i) {
        const SoundBufferDescription description{24, sound_is_3d, sound_size, shared_format, nullptr};
        dsound_buffer_create(nullptr, description, buffers[i], nullptr);
        const Ptr<u8> data{find_voice(buffers[i].address)->data.address};
        for (u32 k = 0; k < sound_size; ++k) {
            // Multiplies, then shifts and keeps the low eight bits, so the data varies but is the
            // same in every run: byte 1 is 7919 >> 5 = 247.
            data[k] = static_cast<u8>(k * 7919 >> 5);
        }
        // Every voice gets its own rate, 17 above its neighbour's: from 22050, voice 255 plays at
        // 26385.
        dsound_buffer_set_frequency(buffers[i], format.rate + 17 * i);
        dsound_buffer_play(buffers[i], 0, 0, 1);
    }
    return buffers;
}

void mix_voices(benchmark::State& state, WaveFormat format, void (*render_block)(Mix&)) {
    const u32 count = static_cast<u32>(state.range(0));
    const std::vector<Ptr<void>> buffers = start_voices(count, format);
    Mix mix;
    u32 moment = 0;
    // Processor time of the whole process, not time on the wall.
    const std::clock_t begin = std::clock();
    for (auto _ : state) {
        for (const Ptr<void> buffer : buffers) {  // as a title that moves all its sounds all the time
            // The counter runs on through voices and blocks, so places differ between neighbours,
            // and x stays from -50 to 49.
            const f32 place = static_cast<f32>(++moment % 100);
            dsound_buffer_set_position(buffer, place - 50, 0, place, 0);
        }
        render_block(mix);
        benchmark::DoNotOptimize(mix);
    }
    const f64 seconds = static_cast<f64>(std::clock() - begin) / CLOCKS_PER_SEC;
    for (const Ptr<void> buffer : buffers) {
        dsound_buffer_release(buffer);
    }
    const f64 per_block = seconds / static_cast<f64>(state.iterations());
    // Seconds of sound in a block. Mixing a block in a hundredth of that time is one percent of a
    // core.
    constexpr f64 block_length = f64{block_frames} / mix_rate;
    state.counters["percent of a core"] = 100 * per_block / block_length;
    state.counters["ns per voice"] = 1e9 * per_block / count;
}

BENCHMARK_CAPTURE(mix_voices, mono, {format_pcm, 1, 22050, 44100, 2, 16}, render)->Arg(1)->Arg(256);
BENCHMARK_CAPTURE(mix_voices, stereo, {format_pcm, 2, 44100, 176400, 4, 16}, render)->Arg(256);
BENCHMARK_CAPTURE(mix_voices, adpcm, {format_adpcm, 1, 44100, 24804, 36, 4}, render)->Arg(256);
BENCHMARK_CAPTURE(mix_voices, adpcm_stereo, {format_adpcm, 2, 44100, 49608, 72, 4}, render)->Arg(256);
BENCHMARK_CAPTURE(mix_voices, mono_to_surround, {format_pcm, 1, 22050, 44100, 2, 16}, render6)->Arg(256);

}  // namespace
