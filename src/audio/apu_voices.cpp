// Plays the voices: steps their envelopes, reads and filters their samples, and adds them to the bins.
#include "audio/apu_voices.h"

#include <cmath>
#include <cstdio>

#include "audio/apu_envelope.h"
#include "audio/apu_samples.h"

namespace audio {

namespace {

/// Steps both envelopes; returns the volume.
f32 step_envelopes(MCPXAPUState& apu, u32 voice, ApuVoice& record) {
    Envelope pitch{record.pitch_phase, record.pitch_counter, record.pitch_level};
    voice_step_envelope(record.pitch_times, record.pitch_release, pitch);
    record.pitch_phase = pitch.phase, record.pitch_counter = pitch.counter, record.pitch_level = pitch.level;

    if (record.volume_phase == envelope_force_release) {
        voice_off(apu, voice);
        return 0;
    }
    Envelope volume{record.volume_phase, record.volume_counter, record.volume_level};
    const f32 height = voice_step_envelope(record.volume_times, record.volume_release, volume);
    record.volume_phase = volume.phase, record.volume_counter = volume.counter, record.volume_level = volume.level;
    return std::min(height, 1.0f);
}

/// Reads on until `end`, which is the last sample. Returns how many samples there were.
u32 read_until(MCPXAPUState& apu, ApuVoice& record, const SampleSource& source, u32 end, u32 first,
               VoiceSamples& samples) {
    const u32 position = record.position;
    const u32 count = position > end ? 0 : std::min(end - position + 1, frame_samples - first);
    if (count > 0) {
        read_samples(apu, record, source, position, count, first, samples);
        record.position = position + count;
    }
    return count;
}

u32 read_buffer(MCPXAPUState& apu, u32 voice, ApuVoice& record, u32 first, VoiceSamples& samples) {
    if (record.position > record.end) {
        if (!record.loops) {
            voice_off(apu, voice);
            return 0;
        }
        record.position = record.loop_start;
    }
    const SampleSource source{true, record.buffer, Container{record.container} == Container::adpcm};
    return read_until(apu, record, source, record.end, first, samples);
}

/// A list has been played: the other one goes on.
void end_segment_list(MCPXAPUState& apu, u32 voice) {
    VoiceMemory& memory = apu.voices[voice];
    notify(apu, voice, memory.list);
    memory.list ^= 1;
    memory.segment = 0;
}

u32 read_stream(MCPXAPUState& apu, u32 voice, ApuVoice& record, u32 first, VoiceSamples& samples) {
    VoiceMemory& memory = apu.voices[voice];
    const SegmentList& list = memory.lists[memory.list];
    const auto& segment =
        physical<StreamSegment>(apu.registers[SEGMENTS] + (list.first + memory.segment) * sizeof(StreamSegment));
    const SampleSource source{false, segment.address, Container{segment.container} == Container::adpcm};
    const u32 length = segment.length;
    const u32 count = length > 0 ? read_until(apu, record, source, length - 1, first, samples) : 0;
    if (record.position >= length) {
        record.position = 0;
        if (++memory.segment >= list.count) {
            end_segment_list(apu, voice);
        }
    }
    return count;
}

/// Whether a stream has something to play. Without, it waits for more or ends.
bool stream_has_data(MCPXAPUState& apu, u32 voice, ApuVoice& record) {
    VoiceMemory& memory = apu.voices[voice];
    const bool fades = record.volume_phase == envelope_release || record.volume_phase == envelope_force_release;
    if (!record.keeps_stream && !fades) {
        voice_off(apu, voice);
        return false;
    }
    if (memory.lists[memory.list].count > 0) {
        return true;
    }
    record.position = 0;
    memory.segment = 0;
    if (record.keeps_stream) {
        notify(apu, voice, memory.list);
    } else {
        memory.list = 0;
        voice_off(apu, voice);
    }
    return false;
}

/// Reads a frame from the voice's data. What is missing is silent.
void read_voice(MCPXAPUState& apu, u32 voice, ApuVoice& record, VoiceSamples& samples) {
    constexpr u32 max_empty_reads = 5;  // of loops and segments without samples
    record.is_new = 0;
    samples = {};
    u32 count = 0;
    for (u32 empty_reads = 0; count < frame_samples && record.is_active && empty_reads < max_empty_reads;) {
        if (record.is_stream && !stream_has_data(apu, voice, record)) {
            return;
        }
        const u32 read = (record.is_stream ? read_stream : read_buffer)(apu, voice, record, count, samples);
        count += read;
        empty_reads = read > 0 ? 0 : empty_reads + 1;
    }
}

/// Plays what other voices have left in a bin.
void read_bin(const ApuVoice& record, MixBins& bins, VoiceSamples& samples) {
    constexpr f32 loudest = 1024;  // voices that play their own bins would make them endless
    auto& bin = bins[record.more_channels];
    for (f32& sample : bin) {
        sample = std::clamp(sample, -loudest, loudest);
    }
    samples = {bin, bin};
    if (record.clears_bin) {
        bin = {};
    }
}

/// A resonant low-pass filter.
void filter(const ApuVoice& record, u32 channel, VoiceMemory& memory, std::array<f32, frame_samples>& samples) {
    constexpr f32 least_resonance = 0.079407f;
    constexpr f32 loudest = 16;  // beyond, the filter would not come to rest again
    const f32 frequency =
        std::clamp(std::exp2(static_cast<f32>(record.filters[channel].cutoff) / 4096), 0.003906f, 1.0f);
    const f32 wanted = static_cast<f32>(record.filters[channel].resonance) / 0x8000;
    const f32 resonance = std::clamp(wanted, least_resonance, 1.0f);
    const f32 input = wanted < least_resonance ? 0.22294281f : std::sqrt(0.5f * resonance + 0.01f);
    auto& [low, band] = memory.filters[channel];
    for (f32& sample : samples) {
        band -= 0.001f * band * band * band;
        const f32 high = sample * input - low - resonance * band;
        band = std::clamp(band + frequency * high, -loudest, loudest);
        low = std::clamp(low + frequency * band, -loudest, loudest);
        sample = std::clamp(low, -1.0f, 1.0f);
    }
}

void filter_voice(u32 voice, const ApuVoice& record, VoiceMemory& memory, VoiceSamples& samples) {
    const bool is_filtered =
        voice < hrtf_voice_count || record.is_stereo ? record.filter_mode == 1 : (record.filter_mode & 1) != 0;
    if (!is_filtered) {
        return;
    }
    filter(record, 0, memory, samples[0]);
    if (record.is_stereo) {
        filter(record, 1, memory, samples[1]);
    }
}

/// The gain of each attenuation, a 64th of a decibel each; the last is silence.
const std::array<f32, 4096>& gains() {
    static const auto table = [] {
        std::array<f32, 4096> result{};
        for (u32 i = 0; i + 1 < result.size(); ++i) {
            result[i] = std::pow(10.0f, -static_cast<f32>(i) / 1280);
        }
        return result;
    }();
    return table;
}

/// Adds the samples to the voice's bins. What changes its volume takes a frame, since a jump would be heard.
void mix(MCPXAPUState& apu, u32 voice, const ApuVoice& record, f32 volume, const VoiceSamples& samples, MixBins& bins) {
    const auto& [a, b, c] = record.attenuations;
    const u32 attenuation_6 = static_cast<u32>(a.part_6 | b.part_6 << 4 | c.part_6 << 8);
    const u32 attenuation_7 = static_cast<u32>(a.part_7 | b.part_7 << 4 | c.part_7 << 8);
    const u32 attenuations[voice_outputs] = {a.even, a.odd, b.even, b.odd, c.even, c.odd, attenuation_6, attenuation_7};
    u32 outputs[voice_outputs] = {record.bin_0, record.bin_1, record.bin_2, record.bin_3,
                                  record.bin_4, record.bin_5, record.bin_6, record.bin_7};
    const u32 hrtf_outputs = voice < hrtf_voice_count ? static_cast<u32>(apu.hrtf_bins.size()) : 0;
    std::copy_n(apu.hrtf_bins.begin(), hrtf_outputs, outputs);

    VoiceMemory& memory = apu.voices[voice];
    for (u32 i = 0; i < voice_outputs; ++i) {
        const u32 headroom = i < hrtf_outputs ? apu.hrtf_headroom : apu.headrooms[outputs[i]];
        const f32 gain = gains()[attenuations[i]] * volume / static_cast<f32>(1u << headroom);
        const f32 before = memory.has_played ? memory.gains[i] : gain;
        memory.gains[i] = gain;
        if (gain > 0 || before > 0) {
            const f32 step = (gain - before) / frame_samples;
            const auto& channel = samples[record.is_stereo ? i % 2 : 0];
            for (u32 j = 0; j < frame_samples; ++j) {
                bins[outputs[i]][j] += channel[j] * (before + step * static_cast<f32>(j + 1));
            }
        }
    }
    memory.has_played = true;
}

void play(MCPXAPUState& apu, u32 voice, MixBins& bins) {
    ApuVoice& record = voice_record(apu, voice);
    if (record.is_paused) {
        return;
    }
    ++apu.voice_frames;
    const f32 volume = step_envelopes(apu, voice, record);
    if (!record.is_active) {
        return;
    }
    VoiceSamples samples;
    if (record.is_multipass) {
        read_bin(record, bins, samples);
    } else {
        read_voice(apu, voice, record, samples);
    }
    filter_voice(voice, record, apu.voices[voice], samples);
    mix(apu, voice, record, volume, samples, bins);
}

}  // namespace

void mcpx_apu_vp_frame(MCPXAPUState& apu, MixBins& bins) {
    for (u32 list = 0; list < list_count; ++list) {
        const u32 top = LISTS + list * list_registers;
        u32& current = apu.registers[top + 4];
        u32& next = apu.registers[top + 8];
        current = apu.registers[top];
        for (u32 i = 0; i < voice_count && current < voice_count; ++i) {
            const ApuVoice& record = voice_record(apu, current);
            next = record.next;
            if (record.is_active) {
                play(apu, current, bins);
            } else if (!(apu.registers[FECTL] & FECTL_MODE)) {
                fe_method(apu, method_idle_voice, current);
            }
            current = next;
        }
    }
}

void voice_off(MCPXAPUState& apu, u32 voice) {
    ApuVoice& record = voice_record(apu, voice);
    record.is_active = 0;
    notify(apu, voice, record.is_stream ? apu.voices[voice].list : 0);
}

void notify(MCPXAPUState& apu, u32 voice, u32 list) {
    constexpr u32 first = 32, voice_size = 64, list_size = 16;
    constexpr u32 status = 14;
    constexpr u16 both_bytes = 0x0101;
    physical<u16>(apu.registers[NOTIFIERS] + first + voice_size * voice + list_size * list + status) = both_bytes;
    apu.registers[ISTS] |= ISTS_NOTIFIER;
    apu.has_interrupt_news = true;
    ++apu.notifications;
}

void mcpx_apu_vp_dump(const MCPXAPUState& apu) {
    for (u32 list = 0; list < list_count; ++list) {
        u32 voice = apu.registers[LISTS + list * list_registers];
        for (u32 i = 0; i < voice_count && voice < voice_count; ++i) {
            const ApuVoice& record = voice_record(apu, voice);
            const u32* const words = reinterpret_cast<const u32*>(&record);
            const VoiceMemory& memory = apu.voices[voice];
            std::fprintf(stderr,
                         "[APU]   list %u voice %3u: state %08X fmt %08X cbo %u ebo %u ssl %u/%u idx %u seg %u\n", list,
                         voice, words[21], words[1], record.position, record.end, memory.lists[0].count,
                         memory.lists[1].count, memory.list, memory.segment);
            voice = record.next;
        }
    }
}

}  // namespace audio
