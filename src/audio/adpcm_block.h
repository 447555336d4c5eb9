// The console's ADPCM sound: blocks of 64 frames, 36 bytes for each channel.
#pragma once

#include "guest/types.h"

namespace audio {

inline constexpr u32 adpcm_frames = 64;       // in a block
inline constexpr u32 adpcm_block_bytes = 36;  // for each channel
inline constexpr u32 adpcm_max_channels = 8;

/// Decodes one block into 64 frames of interleaved samples.
void adpcm_decode_block(const u8* block, u32 channels, s16* samples);

}  // namespace audio
