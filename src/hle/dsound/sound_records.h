// The records that the title hands to the sound calls.
#pragma once

#include "guest/guest.h"

namespace hle {

inline constexpr u16 format_pcm = 1;
inline constexpr u16 format_adpcm = 0x69;

struct WaveFormat {
    u16 tag;
    u16 channels;
    u32 rate;  // Hz
    u32 bytes_per_second;
    u16 block_alignment;
    u16 bits;
    u16 extra_size;
    u16 frames_per_block;  // ADPCM only
};
static_assert(sizeof(WaveFormat) == 20);

/// Loudness of a sound at one output: a speaker (0 to 9) or an input of the console's effects.
struct MixBin {
    u32 bin;
    s32 level;  // hundredths of a decibel
};

struct MixBins {
    u32 count;
    Ptr<MixBin> bins;
};

// Creation flags
inline constexpr u32 sound_is_3d = 0x10;
inline constexpr u32 sound_has_no_headroom = 0x382010;  // with any of these bits it is not lowered by 6 dB

struct SoundBufferDescription {
    u32 size;
    u32 flags;
    u32 data_size;  // 0: the title will give the data
    Ptr<WaveFormat> format;
    Ptr<MixBins> mix_bins;
    u32 effect_input;
};
static_assert(sizeof(SoundBufferDescription) == 24);

/// Tells the title on one of its own threads that a packet is done.
using StreamCallback = Callback<void(u32 stream_context, u32 packet_context, u32 status), Stdcall>;

struct SoundStreamDescription {
    u32 flags;
    u32 packet_limit;
    Ptr<WaveFormat> format;
    StreamCallback callback;
    u32 callback_context;
    Ptr<MixBins> mix_bins;
};
static_assert(sizeof(SoundStreamDescription) == 24);

/// One piece of a stream's sound.
struct StreamPacket {
    Ptr<void> data;
    u32 size;
    Ptr<u32> completed_size;
    Ptr<u32> status;
    u32 context;  // for the stream's callback; without one, the event to set
};
static_assert(sizeof(StreamPacket) == 20);

// Results of the calls, and values of a packet's status
inline constexpr u32 sound_done = 0;
inline constexpr u32 sound_pending = 0x8000'000A;
inline constexpr u32 sound_flushed = 0x8000'4004;
inline constexpr u32 sound_failed = 0x8000'4005;          // no such object, or nothing left to make one
inline constexpr u32 sound_invalid_region = 0x8878'0032;  // outside the data

}  // namespace hle
