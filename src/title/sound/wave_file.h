// Reads sound files into memory, or up to their sample data for streaming.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Format, size and data offset of a sound file.
struct WaveInfo {
    u32 format;  // bit 0: plain samples (PCM); bit 1: ADPCM samples, in stored sounds only
    u32 channel_count;
    u32 sample_rate;  // in Hz; the frequency at which the sound plays
    u8 unknown_12[4];
    u32 bits_per_sample;
    u32 loop_start;   // sample frame; as in SoundSampleSource, which is the same record
    u32 loop_end;     // sample frame; 0: the whole sound loops
    u32 data_offset;  // of the samples, from the file's begin; for sounds that are streamed
    u32 data_size;    // bytes
    Ptr<void> data;   // the samples; null for sounds that are streamed
};
static_assert(sizeof(WaveInfo) == 40);

/// Fills format flag, channels, sample rate and bits per sample of the record from the contents of a format chunk.
inline constexpr Original<void(Ptr<WaveInfo> info, Ptr<void> format)> wave_file_read_format{0x00184EE0};

/// Loads a whole sound file with its sample data; returns its record, or 0 when there is no such sound.
inline constexpr Original<Ptr<WaveInfo>(Ptr<char> file_name)> wave_file_load{0x00184F40};

/// Reads the header of an open sound file and leaves the stream at the first sample byte; returns the record with the
/// data's offset and size.
inline constexpr Original<Ptr<WaveInfo>(Ptr<FileStream> stream)> wave_file_read_header{0x001850C0};

}  // namespace title
