// Brings the samples of buffers and streams to the mixer's rate.
//
// A voice plays stretch after stretch: the data of a buffer up to its end or loop point, or one packet. Between the
// last frame of a stretch and the first of the next it goes on as between any two frames.
#include "hle/dsound/voice_playback.h"

#include <algorithm>
#include <cstring>

#include "hle/dsound/stream_packets.h"

namespace hle {

static u32 play_buffer(Voice& voice, u32 channels, Channels& out);
static u32 play_stream(Voice& voice, u32 channels, Channels& out);
static u32 play_packet(Voice& voice, u32 channels, u32 made, Channels& out);

u32 play_voice(Voice& voice, u32 channels, Channels& out) {
    return voice.is_stream ? play_stream(voice, channels, out) : play_buffer(voice, channels, out);
}

u32 play_ahead(Voice& voice, u32 channels, Channels& out) {
    const Position position = voice.position;
    const bool playing = voice.playing;
    u32 frames = 0;
    if (!voice.is_stream) {
        frames = play_buffer(voice, channels, out);
    } else if (voice.packet_count) {
        frames = play_packet(voice, channels, 0, out);
    }
    voice.position = position;
    voice.playing = playing;
    return frames;
}

namespace {

/// Frames that lie one behind the other, and the one that sounds after the last.
struct Stretch {
    SampleData data;
    u32 end;  // the frame behind the last
    SampleData next_data;
    u32 next_frame;
};

constexpr u32 scratch_frames = 1024;

/// Decodes the blocks that hold some frames; returns where the first frame is. The last block is kept, since the
/// voice usually goes on in it.
const s16* read_adpcm(Voice& voice, const SampleData& data, u32 first, u32 count, s16* scratch) {
    const u32 block_bytes = voice.channels * audio::adpcm_block_bytes;
    const u32 block_samples = voice.channels * audio::adpcm_frames;
    const u32 first_block = first / audio::adpcm_frames;
    const u32 blocks = (first + count - 1) / audio::adpcm_frames - first_block + 1;
    const u32 address = data.address + first_block * block_bytes;

    const u32 kept = address == voice.decoded_block ? 1 : 0;
    std::copy_n(voice.decoded, kept * block_samples, scratch);
    if (kept < blocks) {
        audio::adpcm_decode(guest::host(address + kept * block_bytes), blocks - kept, voice.channels,
                            scratch + kept * block_samples);
        std::copy_n(scratch + (blocks - 1) * block_samples, block_samples, voice.decoded);
        voice.decoded_block = address + (blocks - 1) * block_bytes;
    }
    return scratch + first % audio::adpcm_frames * voice.channels;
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
        return {read_adpcm(voice, data, first, count, scratch), voice.channels};
    }
    if (voice.bits != 8 && voice.block_alignment == 2 * voice.channels) {
        return {guest::host<const s16>(data.address + first * voice.block_alignment), voice.channels};
    }
    const u32 channels = std::min<u32>(voice.channels, max_speakers);
    copy_pcm(voice, data, first, count, channels, scratch);
    return {scratch, channels};
}

/// The last frame of a stretch beside the one that follows it elsewhere.
Frames read_seam(Voice& voice, const Stretch& stretch, u32 channels, s16* scratch) {
    static s16 pair[2 * max_speakers];
    const Frames last = read_frames(voice, stretch.data, stretch.end - 1, 1, scratch);
    std::copy_n(last.samples, channels, pair);
    const Frames next = read_frames(voice, stretch.next_data, stretch.next_frame, 1, scratch);
    std::copy_n(next.samples, channels, pair + channels);
    return {pair, channels};
}

/// How many steps lead from a position to another or behind it; a block's length at most.
u32 steps_to(Position from, Position to, Position step) {
    return static_cast<u32>(std::min<Position>((to - from + step - 1) / step, block_frames));
}

/// Plays a stretch from the voice's position to its end or the end of the block; returns the frames made by then.
u32 play_stretch(Voice& voice, const Stretch& stretch, Position step, u32 channels, u32 made, Channels& out) {
    static s16 scratch[(scratch_frames + 2 * audio::adpcm_frames) * audio::adpcm_max_channels];
    const u32 last = stretch.end - 1;
    const u32 fitting =
        static_cast<u32>(std::clamp<Position>(position_of_frame(scratch_frames - 2) / step, 1, block_frames));
    while (made < block_frames && voice.position < position_of_frame(stretch.end)) {
        const u32 first = static_cast<u32>(voice.position >> 32);
        const Position start = voice.position - position_of_frame(first);
        const bool is_seam = first == last;
        const Position until = position_of_frame(is_seam ? stretch.end : last);
        const u32 count = std::min({block_frames - made, steps_to(voice.position, until, step), fitting});
        const u32 reached = static_cast<u32>((start + (count - 1) * step) >> 32);
        const Frames frames = is_seam ? read_seam(voice, stretch, channels, scratch)
                                      : read_frames(voice, stretch.data, first, reached + 2, scratch);
        resample(frames, channels, start, step, count, &out.samples[0][made], block_frames);
        made += count;
        voice.position += count * step;
    }
    return made;
}

Position step_of(u32 rate) {
    return (position_of_frame(rate) + mix_rate - 1) / mix_rate;
}

}  // namespace

static u32 play_buffer(Voice& voice, u32 channels, Channels& out) {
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

static SampleData packet_data(const StreamPacket& packet) {
    return SampleData::in_memory(packet.data.address, packet.size);
}

static u32 play_stream(Voice& voice, u32 channels, Channels& out) {
    u32 made = 0;
    while (made < block_frames) {
        if (voice.packet_count == 0) {
            stream_ran_out(voice);
            break;
        }
        const Position end = position_of_frame(frame_count(voice, packet_data(voice.packets[0]).size));
        if (voice.position >= end) {
            voice.position -= end;
            finish_first_packet(voice);
        } else {
            made = play_packet(voice, channels, made, out);
        }
    }
    return made;
}

/// Plays the first packet to its end or the end of the block.
static u32 play_packet(Voice& voice, u32 channels, u32 made, Channels& out) {
    const SampleData data = packet_data(voice.packets[0]);
    const u32 end = frame_count(voice, data.size);
    Stretch stretch{data, end, data, end - 1};
    for (u32 i = 1; i < voice.packet_count; ++i) {
        const SampleData next = packet_data(voice.packets[i]);
        if (frame_count(voice, next.size)) {
            stretch.next_data = next;
            stretch.next_frame = 0;
            break;
        }
    }
    return play_stretch(voice, stretch, step_of(voice.rate), channels, made, out);
}

}  // namespace hle
