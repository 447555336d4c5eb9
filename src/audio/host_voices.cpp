// Plays the program's own sounds, sample by sample.
#include "audio/host_voices.h"

#include <algorithm>
#include <cstdio>
#include <mutex>

#include "audio/apu_core.h"
#include "runtime/log_limit.h"

namespace audio {

namespace {

std::mutex mutex;
std::array<HostVoice, 64> voices;

u32 sample_count(const HostVoice& voice) {
    return voice.data ? voice.size / (2 * voice.channels) : 0;
}

void add(s16& sum, s16 sample, f32 volume) {
    sum = static_cast<s16>(std::clamp(sum + static_cast<s32>(sample * volume), -32768, 32767));
}

void add_voice(HostVoice& voice, StereoSample* samples, u32 count) {
    const u64 end = u64{sample_count(voice)} << 16;
    const u64 step = (u64{voice.rate} << 16) / chip_rate;
    for (u32 i = 0; i < count && voice.is_active; ++i) {
        const s16* const sample = voice.data + (voice.position >> 16) * voice.channels;
        add(samples[i].left, sample[0], voice.volume);
        add(samples[i].right, sample[voice.channels - 1], voice.volume);
        voice.position += step;
        if (voice.position >= end) {
            voice.is_active = voice.loops;
            voice.position = voice.loops ? voice.position % end : 0;
        }
    }
}

}  // namespace

s32 apu_mixer_alloc_voice() {
    const std::scoped_lock lock(mutex);
    const auto free =
        std::ranges::find_if(voices, [](const HostVoice& voice) { return !voice.is_active && !voice.data; });
    if (free == voices.end()) {
        return -1;
    }
    *free = {.channels = 2, .rate = 44100, .volume = 1};
    return static_cast<s32>(free - voices.begin());
}

void apu_mixer_free_voice(u32 voice) {
    if (voice < voices.size()) {
        const std::scoped_lock lock(mutex);
        voices[voice] = {};
    }
}

HostVoice* apu_mixer_get_voice(u32 voice) {
    return voice < voices.size() ? &voices[voice] : nullptr;
}

void apu_mixer_play(u32 number, bool loop) {
    if (number >= voices.size()) {
        return;
    }
    {
        const std::scoped_lock lock(mutex);
        HostVoice& voice = voices[number];
        if (voice.channels < 1 || voice.channels > 2 || sample_count(voice) == 0) {
            return;
        }
        if (voice.position >> 16 >= sample_count(voice)) {
            voice.position = 0;
        }
        voice.loops = loop;
        voice.is_active = true;
        static runtime::LogLimit limit(20);
        if (limit.passes()) {
            std::fprintf(stderr, "[APU-MIX] Play voice %u: %u bytes, %u ch, %u Hz, vol=%.2f, loop=%d\n", number,
                         voice.size, voice.channels, voice.rate, static_cast<f64>(voice.volume), loop);
        }
    }
    mcpx_apu_wake();
}

void apu_mixer_stop(u32 voice) {
    if (voice < voices.size()) {
        const std::scoped_lock lock(mutex);
        voices[voice].is_active = false;
    }
}

bool apu_mixer_set_position(u32 number, u32 position) {
    if (number >= voices.size()) {
        return false;
    }
    const std::scoped_lock lock(mutex);
    HostVoice& voice = voices[number];
    if (voice.channels < 1 || voice.channels > 2 || position / (2 * voice.channels) >= sample_count(voice)) {
        return false;
    }
    voice.position = u64{position / (2 * voice.channels)} << 16;
    return true;
}

HostVoiceState apu_mixer_get_state(u32 number) {
    if (number >= voices.size()) {
        return {};
    }
    const std::scoped_lock lock(mutex);
    const HostVoice& voice = voices[number];
    return {static_cast<u32>(voice.position >> 16) * voice.channels * 2, voice.is_active,
            voice.is_active && voice.loops};
}

void add_host_voices(StereoSample* samples, u32 count) {
    const std::scoped_lock lock(mutex);
    for (HostVoice& voice : voices) {
        if (voice.is_active) {
            add_voice(voice, samples, count);
        }
    }
}

}  // namespace audio
