// Reads sound files into memory, or up to their sample data for streaming.
#pragma once

#include "guest/guest.h"
#include "hle/dsound/sound_records.h"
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

/// Loads a whole sound file; null when there is none, or no sound in it.
Ptr<WaveInfo> wave_file_load(Ptr<char> file_name);
void wave_file_free(Ptr<WaveInfo> info);

/// Reads the header of an open sound file and leaves the file at its first sample; null when it has no sound.
Ptr<WaveInfo> wave_file_read_header(Ptr<FileStream> file);

/// Takes over what a file says about its samples.
void wave_file_read_format(Ptr<WaveInfo> info, const hle::WaveFormat& format);

}  // namespace title
