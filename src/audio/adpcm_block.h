// The console's ADPCM sound: blocks of 64 frames, 36 bytes for each channel.
#pragma once

#include "guest/types.h"

namespace audio {

inline constexpr u32 adpcm_frames = 64;       // in a block
inline constexpr u32 adpcm_block_bytes = 36;  // for each channel
inline constexpr u32 adpcm_max_channels = 8;

/// Decodes blocks that follow each other into 64 frames of interleaved samples each.
void adpcm_decode(const u8* blocks, u32 block_count, u32 channels, s16* samples);

}  // namespace audio
