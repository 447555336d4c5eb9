// Mixes all playing voices into stereo or 5.1 sound.
//
// Each voice goes through three steps a block: its samples are brought to the mixer's rate, its loudness at each
// speaker is found, and the samples are added to the speakers while the loudness moves there from where it was.
#include "hle/dsound/voice_mixer.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "hle/dsound/stream_packets.h"
#include "kernel/memory.h"

namespace hle {

std::mutex g_lock;
Voice g_voices[max_voices];
f32 g_distance_factor = 1;
f32 g_rolloff_factor = 1;

namespace {

enum Speaker : u8 { FrontLeft, FrontRight, Centre, LowFrequency, BackLeft, BackRight };

// The first mix bins are speakers, those behind them are inputs of the console's effects.
constexpr Speaker bin_speakers[] = {FrontLeft, FrontRight, Centre,     LowFrequency, BackLeft,
                                    BackRight, FrontLeft,  FrontRight, BackLeft,     BackRight};
constexpr u32 speaker_bins = std::size(bin_speakers);
constexpr f32 centre_in_stereo = 0.707f;

/// What a voice plays in a block, each channel by itself, in the range of the 16-bit samples.
struct alignas(64) Channels {
    f32 samples[max_speakers][block_frames];
};

/// Loudness of each channel at each speaker.
using Gains = f32[max_speakers][max_speakers];

u32 play(Voice& voice, u32 channels, Channels& out);
void find_stereo_gains(const Voice& voice, Gains& gains);
void find_surround_gains(const Voice& voice, Gains& gains);
void add_to_mix(Voice& voice, const Channels& sound, u32 channels, u32 frames, const Gains& gains, u32 speakers,
                Mix& mix);
void fade_away(Voice& voice, u32 frame);
void add_faded(Mix& mix, u32 speakers);

void render_voice(Voice& voice, u32 speakers, Mix& mix) {
    const u32 channels = std::min<u32>(voice.channels, speakers);
    static Channels sound;
    const u32 frames = play(voice, channels, sound);

    Gains gains{};
    if (!voice.stop_pending) {
        speakers == 2 ? find_stereo_gains(voice, gains) : find_surround_gains(voice, gains);
    }
    if (!voice.gains_known) {
        std::memset(voice.gains, 0, sizeof(voice.gains));
        voice.gains_known = true;
    }
    add_to_mix(voice, sound, channels, frames, gains, speakers, mix);
    std::memcpy(voice.gains, gains, sizeof(gains));

    if (frames < block_frames) {
        fade_away(voice, frames);
    }
    if (voice.stop_pending) {
        voice.playing = voice.stop_pending = voice.gains_known = false;
    }
}

void render_all(u32 speakers, Mix& mix) {
    std::memset(mix.speakers, 0, speakers * sizeof(mix.speakers[0]));
    const std::lock_guard lock(g_lock);
    for (Voice& voice : g_voices) {
        if (voice.object && (voice.is_stream ? voice.active && !voice.paused : voice.playing)) {
            render_voice(voice, speakers, mix);
        }
    }
    add_faded(mix, speakers);
}

}  // namespace

void render(Mix& mix) {
    render_all(2, mix);
}

void render6(Mix& mix) {
    render_all(max_speakers, mix);
}

namespace {

// ---- Samples ----

/// Frames that lie one behind the other, and the one that sounds after the last.
struct Stretch {
    SampleData data;
    u32 end;  // the frame behind the last
    SampleData next_data;
    u32 next_frame;
};

constexpr u32 scratch_frames = 1024;

/// Decodes the ADPCM block that holds a frame, unless it is the one decoded last.
const s16* decoded_frame(Voice& voice, const SampleData& data, u32 frame) {
    const u32 block = data.address + voice.channels * (frame / audio::adpcm_frames) * audio::adpcm_block_bytes;
    if (block != voice.decoded_block) {
        audio::adpcm_decode_block(guest::host(block), voice.channels, voice.decoded);
        voice.decoded_block = block;
    }
    return voice.decoded + voice.channels * (frame % audio::adpcm_frames);
}

void copy_adpcm(Voice& voice, const SampleData& data, u32 first, u32 count, s16* out) {
    for (u32 done = 0; done < count;) {
        const u32 frame = first + done;
        const u32 in_block = std::min(count - done, audio::adpcm_frames - frame % audio::adpcm_frames);
        std::memcpy(out + done * voice.channels, decoded_frame(voice, data, frame),
                    in_block * voice.channels * sizeof(s16));
        done += in_block;
    }
}

/// Bytes, and 16-bit samples in frames of unusual size. What lies behind the data is silence.
void copy_pcm(const Voice& voice, const SampleData& data, u32 first, u32 count, u32 channels, s16* out) {
    const u32 width = voice.bits == 8 ? 1 : 2;
    for (u32 i = 0; i < count; ++i) {
        for (u32 channel = 0; channel < channels; ++channel) {
            const u32 offset = (first + i) * voice.block_alignment + channel * width;
            s16 sample = 0;
            if (offset + width <= data.size) {
                const u8* const source = guest::host(data.address + offset);
                if (width == 1) {
                    sample = static_cast<s16>((*source - 128) * 256);
                } else {
                    std::memcpy(&sample, source, 2);
                }
            }
            *out++ = sample;
        }
    }
}

/// The samples of some frames: in the title's data itself where they can be used as they are, else in `scratch`.
Frames read_frames(Voice& voice, const SampleData& data, u32 first, u32 count, s16* scratch) {
    if (voice.tag == format_adpcm && voice.channels > audio::adpcm_max_channels) {
        static constexpr s16 silence[max_speakers] = {};
        return {silence, 0};
    }
    if (voice.tag == format_adpcm) {
        copy_adpcm(voice, data, first, count, scratch);
        return {scratch, voice.channels};
    }
    if (voice.bits != 8 && voice.block_alignment == 2 * voice.channels) {
        return {guest::host<const s16>(data.address + first * voice.block_alignment), voice.channels};
    }
    const u32 channels = std::min<u32>(voice.channels, max_speakers);
    copy_pcm(voice, data, first, count, channels, scratch);
    return {scratch, channels};
}

/// How many steps lead from a position to another or behind it.
u32 steps_to(Position from, Position to, Position step) {
    return static_cast<u32>(std::min<Position>((to - from + step - 1) / step, block_frames));
}

/// Plays a stretch from the voice's position to its end or the end of the block; returns the frames made by then.
u32 play_stretch(Voice& voice, const Stretch& stretch, Position step, u32 channels, u32 made, Channels& out) {
    static s16 scratch[scratch_frames * audio::adpcm_max_channels];
    const u32 last = stretch.end - 1;
    const u32 fitting =
        std::max(1u, static_cast<u32>(std::min<Position>(position_of_frame(scratch_frames - 2) / step, block_frames)));
    while (made < block_frames && voice.position < position_of_frame(stretch.end)) {
        const u32 first = static_cast<u32>(voice.position >> 32);
        const Position start = voice.position - position_of_frame(first);
        const u32 until = first < last ? last : stretch.end;
        const u32 count =
            std::min({block_frames - made, steps_to(voice.position, position_of_frame(until), step), fitting});
        f32* const target = &out.samples[0][made];
        if (first < last) {
            const u32 read = static_cast<u32>((start + (count - 1) * step) >> 32) + 2;
            resample(read_frames(voice, stretch.data, first, read, scratch), channels, start, step, count, target,
                     block_frames);
        } else {
            // between the last frame and the one that follows it elsewhere
            s16 pair[2 * max_speakers];
            const std::size_t size = channels * sizeof(s16);
            std::memcpy(pair, read_frames(voice, stretch.data, last, 1, scratch).samples, size);
            std::memcpy(pair + channels, read_frames(voice, stretch.next_data, stretch.next_frame, 1, scratch).samples,
                        size);
            resample({pair, channels}, channels, start, step, count, target, block_frames);
        }
        made += count;
        voice.position += count * step;
    }
    return made;
}

Position step_of(u32 rate) {
    return (position_of_frame(rate) + mix_rate - 1) / mix_rate;
}

u32 play_buffer(Voice& voice, u32 channels, Channels& out) {
    u32 start = 0;
    u32 end = frame_count(voice, voice.data.size);
    if (voice.looping && voice.region_length) {
        start = frame_count(voice, voice.region_start);
        end = frame_count(voice, voice.region_start + voice.region_length);
    }
    const Position step = step_of(voice.frequency ? voice.frequency : voice.rate);
    u32 made = 0;
    while (made < block_frames) {
        if (voice.position >= position_of_frame(end)) {
            if (!voice.looping || start == end) {
                voice.playing = false;
                voice.position = 0;
                break;
            }
            const Position behind = voice.position - position_of_frame(end);
            voice.position = position_of_frame(start) + behind % position_of_frame(end - start);
        }
        const u32 next = voice.looping ? start : end - 1;
        made = play_stretch(voice, {voice.data, end, voice.data, next}, step, channels, made, out);
    }
    return made;
}

u32 play_stream(Voice& voice, u32 channels, Channels& out) {
    const Position step = step_of(voice.rate);
    u32 made = 0;
    while (made < block_frames) {
        if (voice.packet_count == 0) {
            stream_ran_out(voice);
            break;
        }
        const SampleData data = SampleData::in_memory(voice.packets[0].data.address, voice.packets[0].size);
        const u32 end = frame_count(voice, data.size);
        if (voice.position >= position_of_frame(end)) {
            voice.position -= position_of_frame(end);
            finish_first_packet(voice);
            continue;
        }
        Stretch stretch{data, end, data, end - 1};
        if (voice.packet_count > 1) {
            const SampleData next = SampleData::in_memory(voice.packets[1].data.address, voice.packets[1].size);
            if (frame_count(voice, next.size)) {
                stretch.next_data = next;
                stretch.next_frame = 0;
            }
        }
        made = play_stretch(voice, stretch, step, channels, made, out);
    }
    return made;
}

/// Plays the voice's next block; returns how many frames there were.
u32 play(Voice& voice, u32 channels, Channels& out) {
    return voice.is_stream ? play_stream(voice, channels, out) : play_buffer(voice, channels, out);
}

// ---- Loudness ----

/// Where a 3-D voice is heard: 1 is as loud as it gets, and -1 to 1 goes from left to right.
struct Place {
    f32 loudness;
    f32 side;
};

Place place_of(const Voice& voice) {
    const f32 scaled = std::sqrt(voice.x * voice.x + voice.y * voice.y + voice.z * voice.z) * g_distance_factor;
    const f32 distance = std::min(voice.max_distance, scaled);
    const f32 near = voice.min_distance;
    return {near >= distance || near <= 0 ? 1 : near / ((distance - near) * g_rolloff_factor + near),
            distance > 0.001f ? voice.x / (distance / g_distance_factor) : 0};
}

/// The loudness of a voice at each of its mix bins.
class BinLevels {
  public:
    explicit BinLevels(const Voice& voice) : voice_(voice), common_(voice.volume * voice.headroom) {
        static constexpr u8 front[] = {0, 1};
        bins = voice.bin_count ? voice.bins : front;
        count = voice.bin_count ? voice.bin_count : 2;
        if (voice.is_3d) {
            place_ = place_of(voice);
        }
    }

    f32 of(u32 bin) const {
        const f32 level = voice_.bin_gains[bin] * common_;
        return voice_.is_3d ? level * atten3d(bin) : level;
    }

    /// Whether a bin with a speaker is switched on.
    bool reach_a_speaker(bool with_low_frequencies) const {
        return std::any_of(bins, bins + count, [&](u8 bin) {
            return bin < speaker_bins && (bin != LowFrequency || with_low_frequencies) && voice_.bin_gains[bin] > 0;
        });
    }

    const u8* bins;
    u32 count;

  private:
    f32 atten3d(u32 bin) const {
        if (bin == Centre || bin == LowFrequency) {
            return place_.loudness;
        }
        return place_.loudness * std::min(1.0f, bin % 2 ? 1 + place_.side : 1 - place_.side);
    }

    const Voice& voice_;
    f32 common_;
    Place place_{};
};

/// Of several bins that lead to one speaker the loudest counts. What is no number is silence.
void raise(f32& gain, f32 level) {
    gain = std::max(gain, level);
}

/// Calls a function for each mix bin of the first two channels, which take turns in the list.
template <class Function>
void for_each_bin(const Voice& voice, const BinLevels& levels, Function function) {
    const u32 turns = voice.channels == 1 ? 1 : 2;
    const u32 used = std::min(levels.count, std::max(2u, levels.count / ((voice.channels - 1u) / 2 + 1)));
    for (u32 i = 0; i < used; ++i) {
        function(i % turns, levels.bins[i]);
    }
}

void find_stereo_gains(const Voice& voice, Gains& gains) {
    const BinLevels levels(voice);
    const bool heard = levels.reach_a_speaker(false);
    for_each_bin(voice, levels, [&](u32 channel, u32 bin) {
        if (heard && (bin == LowFrequency || bin >= speaker_bins)) {
            return;
        }
        // A voice that only feeds effects is heard directly, since the effects are not computed.
        const bool both = !heard || bin == Centre;
        const f32 level = levels.of(bin) * (bin == Centre ? centre_in_stereo : 1);
        if (both || bin % 2 == 0) {
            raise(gains[channel][FrontLeft], level);
        }
        if (both || bin % 2 == 1) {
            raise(gains[channel][FrontRight], level);
        }
    });
}

void find_surround_gains(const Voice& voice, Gains& gains) {
    const BinLevels levels(voice);
    if (voice.channels > 2) {
        for (u32 channel = 0; channel < std::min<u32>(voice.channels, max_speakers); ++channel) {
            const u32 bin = channel < levels.count ? levels.bins[channel] : channel;
            if (bin < speaker_bins) {
                raise(gains[channel][bin_speakers[bin]], levels.of(bin));
            }
        }
        return;
    }
    const bool heard = levels.reach_a_speaker(true);
    for_each_bin(voice, levels, [&](u32 channel, u32 bin) {
        if (!heard) {
            raise(gains[channel][FrontLeft], levels.of(bin));
            raise(gains[channel][FrontRight], levels.of(bin));
        } else if (bin < speaker_bins) {
            raise(gains[channel][bin_speakers[bin]], levels.of(bin));
        }
    });
}

// ---- Mixing ----

constexpr f32 sample_scale = 1.0f / 32768;

void add_to_mix(Voice& voice, const Channels& sound, u32 channels, u32 frames, const Gains& gains, u32 speakers,
                Mix& mix) {
    if (frames == 0) {
        return;
    }
    for (u32 speaker = 0; speaker < speakers; ++speaker) {
        f32 output = 0;
        for (u32 channel = 0; channel < channels; ++channel) {
            const f32 from = voice.gains[channel][speaker] * sample_scale;
            const f32 step = (gains[channel][speaker] * sample_scale - from) / block_frames;
            if (from != 0 || step != 0) {
                add_with_ramp(sound.samples[channel], frames, from, step, mix.speakers[speaker]);
                output += sound.samples[channel][frames - 1] * (from + step * static_cast<f32>(frames));
            }
        }
        voice.last_output[speaker] = output;
    }
}

// Voices that broke off: what each speaker still gets of them in the next two blocks.
f32 faded[max_speakers][2 * block_frames];
u32 faded_blocks = 0;  // that are not silent

/// Brings the voice's last output to silence within a block's length, from a frame of the present block on.
void fade_away(Voice& voice, u32 frame) {
    voice.gains_known = false;
    for (u32 speaker = 0; speaker < max_speakers; ++speaker) {
        const f32 output = std::exchange(voice.last_output[speaker], 0.0f);
        if (output != 0) {
            for (u32 i = 0; i < block_frames; ++i) {
                faded[speaker][frame + i] += output * (1 - static_cast<f32>(i + 1) / block_frames);
            }
            faded_blocks = 2;
        }
    }
}

void add_faded(Mix& mix, u32 speakers) {
    if (faded_blocks == 0) {
        return;
    }
    --faded_blocks;
    for (u32 speaker = 0; speaker < speakers; ++speaker) {
        f32* const sound = faded[speaker];
        for (u32 i = 0; i < block_frames; ++i) {
            mix.speakers[speaker][i] += sound[i];
        }
        std::memcpy(sound, sound + block_frames, block_frames * sizeof(f32));
        std::memset(sound + block_frames, 0, block_frames * sizeof(f32));
    }
}

}  // namespace

// ---- Voices ----

static Voice* find_slot(u32 object) {
    const auto voice = std::find_if(std::begin(g_voices), std::end(g_voices),
                                    [&](const Voice& candidate) { return candidate.object == object; });
    return voice == std::end(g_voices) ? nullptr : voice;
}

Voice* new_voice(u32 object_size) {
    Voice* const voice = find_slot(0);
    if (!voice) {
        std::fprintf(stderr, "[DSOUND] out of voices (%d)\n", max_voices);
        return nullptr;
    }
    const u32 object = xbox_HeapAlloc(object_size, 16);
    if (!object) {
        return nullptr;
    }
    voice->object = object;
    voice->references = 1;
    voice->tag = format_pcm;
    voice->channels = 1;
    voice->bits = 16;
    voice->block_alignment = 2;
    voice->rate = mix_rate;
    voice->packet_limit = 1;
    voice->volume = voice->headroom = 1;
    std::fill_n(voice->bin_gains, mix_bin_count, 1.0f);
    voice->min_distance = 1;
    voice->max_distance = 1e9f;
    return voice;
}

Voice* find_voice(u32 object) {
    return object ? find_slot(object) : nullptr;
}

void free_voice(Voice& voice) {
    break_off(voice);
    xbox_HeapFree(voice.owned_data);
    std::memset(static_cast<void*>(&voice), 0, sizeof(voice));
}

void read_format(Voice& voice, const WaveFormat& format) {
    voice.tag = format.tag;
    voice.channels = std::max<u16>(format.channels, 1);
    voice.rate = format.rate ? format.rate : mix_rate;
    voice.block_alignment = std::max<u16>(format.block_alignment, 1);
    voice.bits = format.bits;
    voice.decoded_block = 0;
    if (format.tag != format_pcm && format.tag != format_adpcm) {
        std::fprintf(stderr, "[DSOUND] format tag 0x%X not supported\n", format.tag);
    }
    if (format.tag == format_adpcm && format.channels > audio::adpcm_max_channels) {
        std::fprintf(stderr, "[DSOUND] ADPCM sound of %u channels not supported\n", format.channels);
    }
}

f32 gain_of_level(s32 level) {
    constexpr s32 loudest = 6000;  // a thousandfold; beyond it numbers would overflow
    return level < -9999 ? 0 : std::pow(10.0f, static_cast<f32>(std::min(level, loudest)) / 2000);
}

f32 distance_gain(const Voice& voice) {
    return place_of(voice).loudness;
}

u32 frame_count(const Voice& voice, u32 bytes) {
    return voice.tag == format_adpcm ? bytes / (voice.channels * audio::adpcm_block_bytes) * audio::adpcm_frames
                                     : bytes / voice.block_alignment;
}

void break_off(Voice& voice) {
    fade_away(voice, 0);
}

bool is_switched_on(const char* variable) {
    const char* const value = std::getenv(variable);
    return value && *value && *value != '0';
}

SampleData SampleData::in_memory(u32 address, u32 size) {
    const guest::Region* const region = guest::memory_region(address);
    if (!region || region->size != guest::ram_size) {
        return {address, 0};
    }
    return {address, std::min(size, region->size - (address - region->address))};
}

}  // namespace hle
