// A voice of the host's mixer, which stands behind each of the title's sound buffers and streams.
#pragma once

#include <mutex>

#include "audio/adpcm_block.h"
#include "hle/dsound/resampler.h"
#include "hle/dsound/sound_records.h"

namespace hle {

inline constexpr u32 mix_rate = 48000;    // Hz
inline constexpr u32 block_frames = 256;  // mixed at a time
inline constexpr u32 max_speakers = 6;    // front left, front right, centre, low, back left, back right
inline constexpr u32 mix_bin_count = 32;  // the title's outputs: speakers first, then effects
inline constexpr u32 max_voice_bins = 8;  // outputs of one voice
inline constexpr u32 max_packets = 64;    // waiting in one stream
inline constexpr u32 max_voices = 256;

/// Sample data as far as it lies in the guest's memory.
struct SampleData {
    u32 address;
    u32 size;  // bytes

    /// The readable part of what the title names.
    static SampleData in_memory(u32 address, u32 size);
};

struct Voice {
    u32 object;  // guest address that the title holds; 0 for a free voice
    s32 references;
    bool is_stream;

    u16 tag, channels, bits, block_alignment;
    u32 rate;       // of the format
    u32 frequency;  // asked for by the title instead; 0 for none
    Position position;

    // Buffers
    SampleData data;
    u32 region_start, region_length;  // bytes; what a loop plays, a length of 0 is all
    u32 owned_data;                   // the guest block that the voice itself allocated, or 0
    bool playing, looping;

    // Streams
    bool paused;
    bool active;       // has been given data since it was created or flushed
    bool end_of_data;  // ends behind the last packet
    u32 packet_limit;  // more than these the title is asked not to queue
    StreamCallback callback;
    u32 callback_context;
    u32 packet_count;
    StreamPacket packets[max_packets];  // the first one is being played

    // Loudness
    f32 volume, headroom;
    u8 bin_count;  // 0 stands for front left and right
    u8 bins[max_voice_bins];
    f32 bin_gains[mix_bin_count];
    bool is_3d;
    f32 x, y, z;  // seen from the listener
    f32 min_distance, max_distance;
    bool ends_at_max_distance;  // the title stops it there

    // What the mixer keeps from block to block
    bool gains_known;                       // else the voice fades in
    f32 gains[max_speakers][max_speakers];  // of each source channel at each speaker
    f32 last_output[max_speakers];
    u32 decoded_block;  // address of the ADPCM block in `decoded`, or 0
    s16 decoded[audio::adpcm_frames * audio::adpcm_max_channels];
};

/// Guards all voices: the title's threads change them while the mixer thread plays them.
extern std::mutex g_lock;
extern Voice g_voices[max_voices];

/// Takes a free voice with a zeroed guest object of this size; null when there is none.
Voice* new_voice(u32 object_size);

/// The voice behind the title's object, or null.
Voice* find_voice(u32 object);

/// Gives a voice back, with its sample data but not its guest object.
void free_voice(Voice& voice);

/// Takes over the title's description of the sample data.
void read_format(Voice& voice, const WaveFormat& format);

/// Frames in a number of bytes.
u32 frame_count(const Voice& voice, u32 bytes);

}  // namespace hle
